// How much of a contour is coloured, by a grid of weighted points over its mask. Painted pixels are never looked at.
#pragma once
#include "engine/drawing/Pixels.h"
#include <functional>

namespace engine {
class SettingList;
}

namespace painting {

struct Validation {
    void Settings(engine::SettingList& list);

    float ValidationPointsStep = 0.04f; // in units
    float MaskWeight = 1, PointContourWeight = 2, PointDashWeight = 4;
    // Near the edge of what can be seen all of this counts so much less: small fingers keep away from lines.
    float RimWidth = 0, RimWeight = 1;
};

// Whether that point of a mask, which covers `bounds`, can be painted.
bool IsInside(const engine::Pixels& mask, const engine::Box& bounds, engine::Vector at);

class ContourValidator {
public:
    using Hidden = std::function<bool(engine::Vector at)>;

    // The mask covers `bounds`. What is hidden, under other contours, counts for nothing.
    ContourValidator(const engine::Pixels& mask, const engine::Box& bounds, const Validation& rules = {},
                     const Hidden& hidden = {});

    // Fills, or empties, the points that are nearer than `radius`.
    void Stamp(engine::Vector at, float radius, bool erases);
    // From 0 to 1. One without any weight counts as done.
    float CompletenessAmount() const { return totalWeight > 0 ? float(completedWeight / totalWeight) : 1; }
    // The points that still lack colour.
    std::vector<engine::Vector> Missing() const;

private:
    bool IsRim(int column, int row, int reach) const;

    engine::Vector PlaceOf(int column, int row) const { return origin + spacing * engine::Vector{float(column), float(row)}; }

    struct Point {
        float weight = 0;
        bool filled = false;
    };

    engine::Vector origin, spacing;
    int columns = 0, rows = 0;
    std::vector<Point> points; // row by row, from below
    double totalWeight = 0, completedWeight = 0;
};

}
