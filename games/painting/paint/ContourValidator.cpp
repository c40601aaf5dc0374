/*
 * Lays a grid over a contour's mask and weighs its points in the constructor; stamps then move a
 * running sum of filled weight. All first weights must be known before IsRim can compare
 * neighbours, and totalWeight is summed after the rim's reduction. Stamp adds and takes back those
 * same weights, so completeness is a plain quotient.
 */
#include "games/painting/paint/ContourValidator.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace painting {

namespace {

enum Channel { line = 0, dash = 8, region = 16 };

// Here y counts from below while the mask's rows run from the top, hence height - 1 - y. Places
// off the mask count as empty, so callers need not clip. A channel value of 10 is still noise, 11
// is not.
bool Has(const Pixels& mask, int x, int y, Channel channel) {
    constexpr std::uint32_t noise = 10;
    return x >= 0 && x < mask.width && y >= 0 && y < mask.height && (mask.Row(mask.height - 1 - y)[x] >> channel & 255) > noise;
}

// The first line that is met round the pixel decides.
float WeightAt(const Pixels& mask, int x, int y, int reach, const Validation& rules) {
    for (int dy = -reach; dy < reach; ++dy)
        for (int dx = -reach; dx < reach; ++dx) {
            if (dx * dx + dy * dy > reach * reach) continue;
            if (Has(mask, x + dx, y + dy, dash)) return rules.PointDashWeight;
            if (Has(mask, x + dx, y + dy, line)) return rules.PointContourWeight;
        }
    return Has(mask, x, y, region) ? rules.MaskWeight : 0;
}

}

void Validation::Settings(SettingList& list) {
    list("ValidationPointsStep", ValidationPointsStep)("MaskWeight", MaskWeight);
    list("PointContourWeight", PointContourWeight)("PointDashWeight", PointDashWeight);
    list("RimWidth", RimWidth)("RimWeight", RimWeight);
}

bool IsInside(const Pixels& mask, const Box& bounds, Vector at) {
    const Vector pixel = (at - bounds.min) / bounds.Size() * Vector{float(mask.width), float(mask.height)};
    return Has(mask, int(std::floor(pixel.x)), int(std::floor(pixel.y)), region);
}

ContourValidator::ContourValidator(const Pixels& mask, const Box& bounds, const Validation& rules, const Hidden& hidden)
    : origin(bounds.min) {
    const Vector pixel = bounds.Size() / Vector{float(mask.width), float(mask.height)};
    // At 128 pixels per unit, 0.04 units are 5.12 pixels, so the step is 5. It is at least 1,
    // since it divides below.
    const int step = std::max(1, int(std::lrint(rules.ValidationPointsStep / pixel.x)));
    spacing = pixel * float(step);
    // The last column stays on the mask: 11 pixels with step 5 give 3 columns, at 0, 5 and 10,
    // while 10 pixels give 2.
    columns = (mask.width - 1) / step + 1;
    rows = (mask.height - 1) / step + 1;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const float weight = WeightAt(mask, column * step, row * step, step / 2, rules);
            const bool seen = weight > 0 && !(hidden && hidden(PlaceOf(column, row)));
            points.push_back({seen ? weight : 0});
        }
    // The rim's weights go into a copy because IsRim takes weight 0 for outside: with a RimWeight
    // of 0, changing the points in place would let the rim spread inwards.
    std::vector<Point> weighed = points;
    const int rim = int(std::lrint(rules.RimWidth / spacing.x));
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (rim > 0 && IsRim(int(i) % columns, int(i) / columns, rim)) weighed[i].weight *= rules.RimWeight;
        totalWeight += weighed[i].weight;
    }
    points = std::move(weighed);
}

// Looks at eight spots `reach` steps away, not between them, and beyond the grid counts as
// outside. For reach 2 a diagonal is 1.41 each way, rounded to 1.
bool ContourValidator::IsRim(int column, int row, int reach) const {
    for (int angle = 0; angle < 360; angle += 45) {
        const Vector away = Vector::Towards(float(angle)) * float(reach);
        const int atX = column + int(std::lrint(away.x)), atY = row + int(std::lrint(away.y));
        if (atX < 0 || atX >= columns || atY < 0 || atY >= rows || points[atY * columns + atX].weight == 0) return true;
    }
    return false;
}

void ContourValidator::Stamp(Vector at, float radius, bool erases) {
    const Vector first = (at - Vector::Both(radius) - origin) / spacing, last = (at + Vector::Both(radius) - origin) / spacing;
    for (int row = std::max(int(first.y), 0); row <= std::min(int(last.y), rows - 1); ++row)
        for (int column = std::max(int(first.x), 0); column <= std::min(int(last.x), columns - 1); ++column) {
            Point& point = points[row * columns + column];
            const Vector away = PlaceOf(column, row) - at;
            // Points already in the wanted state are skipped, so overlapping stamps count a weight
            // once and erasing takes back just what was added.
            if (point.filled != erases || Dot(away, away) >= radius * radius) continue;
            point.filled = !erases;
            completedWeight += erases ? -point.weight : point.weight;
        }
}

std::vector<Vector> ContourValidator::Missing() const {
    std::vector<Vector> missing;
    for (int i = 0; i < std::ssize(points); ++i)
        if (points[i].weight > 0 && !points[i].filled) missing.push_back(PlaceOf(i % columns, i / columns));
    return missing;
}

}
