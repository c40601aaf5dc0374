// A smooth path through points, such as the road between the stops of a map.
// Only its test uses it today.
#pragma once
#include "engine/base/Geometry.h"
#include <vector>

namespace common {

struct BezierMapBuilder {
    float weight = 0.33f; // how far the path swings out
    int steps = 100;      // points from one stop to the next, both included

    // Empty for fewer than three points or two steps.
    std::vector<engine::Vector> Build(const std::vector<engine::Vector>& points) const;
};

}
