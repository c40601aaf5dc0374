// The child's colours in one contour. They stay on the graphics card, where the picture's sprite shows them directly.
#pragma once
#include "engine/drawing/RenderTexture.h"
#include "games/painting/paint/ContourValidator.h"

namespace painting {

struct Brush {
    engine::Sprite tip;
    float radius = 0.5f;
    std::optional<engine::Color> color; // none: the eraser
};

class ContourCanvas {
public:
    // White where the mask can be painted. It covers `bounds`.
    ContourCanvas(const engine::Pixels& mask, const engine::Box& bounds, const Validation& rules = {},
                  const ContourValidator::Hidden& hidden = {});

    void Stamp(std::span<const engine::Vector> places, const Brush& brush);
    float CompletenessAmount() const { return validator.CompletenessAmount(); }
    std::vector<engine::Vector> Missing() const { return validator.Missing(); }
    const engine::Sprite& GetSprite() const { return sheet.GetSprite(); }

private:
    engine::Box bounds;
    engine::RenderTexture sheet;
    engine::Sprite outside;
    ContourValidator validator;
};

}
