// The shape of one letter: its strokes in writing order. Its pictures are drawn from them, so what is seen is what is traced.
// resources/symbolPrefabs/en/capital.json tells how strokes are written down.
#pragma once
#include "engine/drawing/Sprite.h"
#include "games/shared/motion/Path.h"

namespace alphabet {

// A capital is one unit high, and 0,0 is the middle of the letter.
struct Glyph {
    static constexpr float penWidth = 0.15f;

    // Throws for a stroke that cannot be read.
    Glyph(const std::string& name, const std::vector<std::string>& written);

    // From margin to margin.
    engine::Vector Size() const { return rimmed.Size(); }
    // The scale at which it fills a box, or `most`.
    float ScaleFor(engine::Vector box, float most) const { return std::min({box.x / Size().x, box.y / Size().y, most}); }

    std::vector<shared::Path> strokes;
    float baseline = 0;
    engine::Sprite plain, rimmed; // white, to be tinted; the second with an outline
};

}
