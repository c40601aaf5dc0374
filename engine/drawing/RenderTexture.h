// A picture that is drawn into, at once and over what it holds. Sprites show it like any other.
#pragma once
#include "engine/drawing/View.h"
#include <span>

namespace engine {

class Painter;

class RenderTexture {
public:
    // Transparent at first.
    RenderTexture(int width, int height, float pixelsPerUnit = usualPixelsPerUnit);
    RenderTexture(const RenderTexture&) = delete;

    // It keeps the pixels alive.
    const Sprite& GetSprite() const { return sprite; }
    Vector Size() const { return sprite.PixelSize(); }
    // The view in which this box of the world fills the texture.
    View ViewOf(const Box& world) const { return View::Of(world, Size()); }

    void Clear(Color color = {0, 0, 0, 0});
    // The objects and what is active below them, even if they are inactive themselves; with `material` in place of their own.
    void Draw(const std::vector<Object*>& objects, View view, const Material* material = nullptr);
    // Whatever `paint` gives the painter: a stamp, a mesh.
    void Paint(View view, const std::function<void(Painter&)>& paint, const Material* material = nullptr);
    // A sprite, stretched over all of it.
    void Fill(const Sprite& with, const Material* material = nullptr);

    // Slow: for saving and for tests.
    Pixels Read() const;
    const Texture& GetTexture() const { return *sprite.Source()->ownTexture; }

private:
    Sprite sprite;
};

}
