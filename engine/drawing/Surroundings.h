// Shows a screen in a window that is taller. Above and below it lie rows of the picture "widgets/surroundings", in the colours
// that the screen has at those edges.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"

namespace engine {

class RenderTexture;

class Surroundings {
public:
    Surroundings();
    // The corner is where the screen's lower left lies in the window.
    void Show(const RenderTexture& screen, const Texture& window, Vector corner);

private:
    struct Colors {
        Color below, above;
    };
    static Colors ColorsOf(const RenderTexture& screen);
    void Follow(const RenderTexture& screen);
    void Paint(Vector size, float from, float to);

    const Sprite pattern;
    std::unique_ptr<RenderTexture> picture;
    Colors wanted, now, painted;
    double lastLook = 0;
};

}
