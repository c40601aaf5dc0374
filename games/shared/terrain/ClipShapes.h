// The outlines that cut into a Terrain or fill it, and the finger that leaves them behind.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace engine {
class SettingList;
}

namespace shared {

using Outline = std::vector<engine::Vector>;

// A regular polygon: with many corners a circle, with four a rhombus or, turned, a square.
struct ClipShape {
    void Settings(engine::SettingList& list);
    Outline At(engine::Vector centre, float diameter) const;

    int segmentCount = 20;
    float turn = 0;   // degrees; without it a corner points down
    float length = 0; // the second half of the corners reaches so much further up and down
};

class Brush {
public:
    void Settings(engine::SettingList& list);

    // A circle, where the finger comes down.
    Outline Begin(engine::Vector at);
    // A capsule from the end of the last cut; none until the finger has come far enough from there.
    std::optional<Outline> Follow(engine::Vector to);

    float diameter = 1.2f;
    int segmentCount = 20;
    float touchMoveDistance = 0.1f;

private:
    engine::Vector last;
};

}
