// The source of sprites. Its size is known from the start; its pixels are made only when it is first drawn.
#pragma once
#include "engine/drawing/Pixels.h"
#include <functional>
#include <memory>

namespace engine {

class Texture;

struct Picture : std::enable_shared_from_this<Picture> {
    // Where it lies on the graphics card.
    struct Packing {
        const Texture* texture = nullptr;
        Vector origin, span;  // of the lower left corner, and from there to the upper right, in shares of the page
        float sharpUpTo = -1; // the square of the greatest magnification at which it still looks sharp
    };

    mutable Packing packing;
    std::string name;
    Vector size;           // in pixels; for an SVG, in the units of its viewBox
    bool scalable = false; // whether `pixels` heeds the magnification
    std::function<Pixels(float magnification)> pixels;
    std::shared_ptr<Texture> ownTexture; // of a render texture, in place of `pixels`
};

}
