// A way through points, measured, so that it can be walked at an even speed.
#pragma once
#include "engine/flow/Tween.h"
#include <vector>

namespace shared {

// Points along a chain of cubic curves. Each has four control points, of which the last is the first of the next; any left over
// are ignored.
std::vector<engine::Vector> SampleCubicCurves(const std::vector<engine::Vector>& controls, int segmentsPerCurve = 10);

class Path {
public:
    Path() = default;
    explicit Path(const std::vector<engine::Vector>& through);

    void LineTo(engine::Vector point);
    // A bend from the last point, drawn towards `corner`.
    void CurveTo(engine::Vector corner, engine::Vector point);

    const std::vector<engine::Vector>& Points() const { return points; }
    float Length() const { return distances.empty() ? 0 : distances.back(); }
    // So far from its start; before and beyond, its ends.
    engine::Vector At(float distance) const;
    // The points of the stretch between two distances.
    std::vector<engine::Vector> Between(float from, float to) const;
    // Hands `step` each place on the way. The tween keeps a copy of the path.
    engine::Tween Walk(engine::Owner& owner, float seconds, std::function<void(engine::Vector)> step,
                       engine::Ease ease = engine::Ease::Linear) const;

private:
    std::size_t FirstBeyond(float distance) const;

    std::vector<engine::Vector> points;
    std::vector<float> distances; // of each point from the start
};

}
