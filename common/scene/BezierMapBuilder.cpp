#include "common/scene/BezierMapBuilder.h"

using namespace engine;

namespace common {

std::vector<Vector> BezierMapBuilder::Build(const std::vector<Vector>& points) const {
    std::vector<Vector> path;
    if (points.size() < 3 || steps < 2) return path;
    Vector control = points[1] - (points[2] - points[0]) * weight;
    for (std::size_t stop = 1; stop < points.size(); stop++) {
        const Vector from = points[stop - 1], to = points[stop];
        for (int step = 0; step < steps; step++) {
            const float gone = float(step) / float(steps - 1), left = 1 - gone;
            path.push_back(from * (left * left) + control * (2 * gone * left) + to * (gone * gone));
        }
        control = to + (to - control) * weight; // the next curve leaves in the direction in which this one arrived
    }
    return path;
}

}
