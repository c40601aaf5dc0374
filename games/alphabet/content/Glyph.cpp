/*
 * Reads a letter's strokes from text, moves them so that the middle of their bounding box is at
 * 0,0, and draws the result as SVG for two sprites. Text becomes points in ReadStroke, the
 * constructor centres them into paths, and SvgPath and SvgSprite turn those paths into pictures.
 * Malformed text ends in an exception from a checked access.
 */
#include "games/alphabet/content/Glyph.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace alphabet {

namespace {

constexpr float writtenUnits = 100, pixelsPerUnit = 200;
constexpr float rimWidth = 0.21f, margin = 0.12f;
constexpr int bendSteps = 24;

Vector ReadPair(const std::string& text) {
    const auto numbers = Split(text, ",");
    return {float(ParseNumber(numbers.at(0)).value()), float(ParseNumber(numbers.at(1)).value())};
}

// One piece for each 6 of angle, rounded up by the + 1: a sweep of 90 gives 16 pieces and 17
// points. The + 1 also keeps the division valid when both angles are equal. Different radii in x
// and y give an ellipse.
void AddArc(std::vector<Vector>& points, Vector centre, Vector radii, Vector angles) {
    const int steps = int(std::abs(angles.y - angles.x) / 6) + 1;
    for (int step = 0; step <= steps; ++step)
        points.push_back(centre + Vector::Towards(Between(angles.x, angles.y, float(step) / float(steps))) * radii);
}

// The curve starts at the point the stroke has reached, so it cannot open a stroke: on an empty
// list the index wraps round and at() throws. The first sample is left out because it would repeat
// that point.
void AddCurve(std::vector<Vector>& points, Vector b, Vector c, Vector d) {
    const std::vector<Vector> curve = shared::SampleCubicCurves({points.at(points.size() - 1), b, c, d}, bendSteps);
    points.insert(points.end(), curve.begin() + 1, curve.end());
}

std::vector<Vector> ReadStroke(const std::string& text) {
    std::vector<Vector> points;
    const auto words = SplitNonEmpty(text, " ");
    for (std::size_t i = 0; i < words.size(); ++i) {
        if (words[i] != "A" && words[i] != "C") {
            points.push_back(ReadPair(words[i]));
            continue;
        }
        // "A" is followed by centre, radii and angles, "C" by two control points and the end. Each
        // is three pairs, which lets both share one call; a missing pair throws.
        const auto add = words[i] == "A" ? AddArc : AddCurve;
        add(points, ReadPair(words.at(i + 1)), ReadPair(words.at(i + 2)), ReadPair(words.at(i + 3)));
        i += 3;
    }
    // Scaling waits until the end because the angles of an arc must not be scaled, and because a
    // curve continues from a point that is still in written units.
    for (Vector& point : points) point = point / writtenUnits;
    return points;
}

std::string SvgPath(const std::vector<shared::Path>& strokes, Vector size, const char* color, float width) {
    std::string data;
    for (const shared::Path& stroke : strokes) {
        const auto add = [&](const char* command, Vector point) {
            // SVG counts y downwards from the top, hence the flip and the shift by half the size.
            // For a letter one unit high, size.y is 1.24, and its top at 0.5 lands at (-0.5 +
            // 0.62) * 200 = 24 pixels, which is just the margin.
            const Vector at = (point * Vector{1, -1} + size / 2) * pixelsPerUnit;
            data += Format("{0}{1:F1},{2:F1}", command, at.x, at.y);
        };
        add("M", stroke.At(0) + Vector{0.001f, 0}); // so that a dot has a length
        for (const Vector point : stroke.Points()) add("L", point);
    }
    return Format(R"(<path d="{0}" stroke="{1}" stroke-width="{2}"/>)", data, color, width * pixelsPerUnit);
}

Sprite SvgSprite(const std::string& name, Vector size, const std::string& paths) {
    const std::string svg = Format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {1}">)"
                                   R"(<g fill="none" stroke-linecap="round" stroke-linejoin="round">{2}</g></svg>)",
                                   std::round(size.x * pixelsPerUnit), std::round(size.y * pixelsPerUnit), paths);
    return Sprite::FromBytes(name, svg)->WithPixelsPerUnit(pixelsPerUnit);
}

}

Glyph::Glyph(const std::string& name, const std::vector<std::string>& written) {
    std::vector<std::vector<Vector>> lines;
    for (const std::string& stroke : written) lines.push_back(ReadStroke(stroke));
    // Starts from a real point, not from 0,0, which would stretch the box of a letter that does
    // not reach the origin. Without a stroke, or with an empty first one, at() throws.
    Box bounds{lines.at(0).at(0), lines[0][0]};
    for (const auto& line : lines)
        for (const Vector point : line) bounds = bounds.With(point);
    for (auto& line : lines) {
        for (Vector& point : line) point -= bounds.Centre();
        strokes.emplace_back(line);
    }
    // Where the written y of 0 lies after centring: a letter written from 0 to 1 has its baseline
    // at -0.5.
    baseline = -bounds.Centre().y;

    // The margin has to exceed half of rimWidth, 0.105, or the outline would be cut off at the
    // picture's edge.
    const Vector size = bounds.Size() + Vector::Both(2 * margin);
    const std::string body = SvgPath(strokes, size, "#FFF", penWidth);
    plain = SvgSprite(name, size, body);
    // The body is drawn over the wider outline, which leaves (0.21 - 0.15) / 2 = 0.03 units of rim
    // visible on each side.
    rimmed = SvgSprite(name, size, SvgPath(strokes, size, "#43284F", rimWidth) + body);
}

}
