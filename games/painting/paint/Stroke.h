// Turns a finger's way into the places of stamps, evenly spaced.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace painting {

class Stroke {
public:
    explicit Stroke(float spacing = 0.12f) : spacing(spacing) {}

    // The first point gives one stamp. Small steps add up; the end of each stretch is stamped with the next.
    std::vector<engine::Vector> To(engine::Vector point) {
        if (!last) return {*(last = point)};
        std::vector<engine::Vector> stamps;
        const float length = Distance(*last, point);
        if (!(length > spacing)) return stamps;
        for (float way = 0; way < length; way += spacing) stamps.push_back(Between(*last, point, way / length));
        last = point;
        return stamps;
    }
    void End() { last.reset(); }

private:
    float spacing;
    std::optional<engine::Vector> last;
};

}
