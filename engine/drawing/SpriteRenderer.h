// Shows a sprite at its object's place.
#pragma once
#include "engine/drawing/Drawable.h"
#include <climits>

namespace engine {

NAMED_ENUM(SpriteMode, Simple, Stretched, Sliced, Tiled);

class SpriteRenderer : public Drawable {
public:
    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override;
    Box Bounds() const override;
    // Whether it shows its sprite as it is.
    bool IsPlain() const {
        return sprite && mode == SpriteMode::Simple && !flipX && !flipY && masked == Masked::No && !material && values.Empty() &&
               color.IsWhite();
    }

    Sprite sprite;
    bool flipX = false, flipY = false;
    SpriteMode mode = SpriteMode::Simple;
    Vector size{1, 1}; // in units, for all modes but Simple

private:
    Box Unflipped() const;
    Placement Flip() const;
    void DrawShaped(Painter& painter) const;
};

// Its sprite is not seen, but is the shape for the masked drawables in its range. In a group it acts only within that group.
class SpriteMask : public SpriteRenderer {
public:
    void Settings(SettingList& list) override;
    bool Draws() const override { return false; }
    bool Reaches(const Drawable& drawable) const;

    // Both ends belong to the range. Without layers, it reaches these orders in every layer.
    int fromOrder = INT_MIN, toOrder = INT_MAX;
    std::optional<SortingLayer> fromLayer, toLayer;
};

}
