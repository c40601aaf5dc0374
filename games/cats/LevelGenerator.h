// Turns a level's record into its bubbles: what each shows and says.
#pragma once
#include "engine/base/Geometry.h"
#include "games/cats/Config.h"

namespace cats {

enum class BubbleType { None, Glyph, Shape, Number, Points, Color };

struct CatsBubbleInfo {
    // Whether a cat that wants the other one eats this one.
    bool Satisfies(const CatsBubbleInfo& wanted) const;

    BubbleType Type{};
    int Id = 0; // of the colour, shape or glyph; or the number itself
    engine::Color Color;
    AnimatedAudioClip clip; // empty if there is none
    std::string Glyph;
    std::vector<int> SameShape;
};

// A record for which no shape or number is left gives no bubble.
std::vector<CatsBubbleInfo> GenerateBubbles(const CatsMinigamesConfig& config, const CatsMinigameLevelConfig& level);

}
