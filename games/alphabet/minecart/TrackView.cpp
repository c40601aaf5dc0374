/*
 * Paints the stretch of track near the camera in three passes, each over the one before: pillars,
 * trestle, then rails. Show must run first; it copies the path and pads it at both ends, and Draw
 * reads that copy on each call. Neighbouring segments in view are joined into one line before
 * PaintRails sees them, so the rails bend smoothly across their borders, and an invisible segment
 * breaks the line and leaves a gap.
 */
#include "games/alphabet/minecart/TrackView.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

static constexpr Color ink = Color::Hex(0x43284F), wood = Color::Hex(0xC98A4B), darkWood = Color::Hex(0x8F5B3C);
static constexpr Color steel = Color::Hex(0xDDE6F5);
static constexpr float storey = 2.4f; // of the trestle
static constexpr int spareSegments = 3, stepsPerSegment = 8;

static void Beam(Painter& painter, const std::vector<Vector>& line, float width, Color color) {
    Stroke{.width = width, .startColor = color, .endColor = color}.Paint(painter, line, painter.Placed());
}

void PaintRails(Painter& painter, const std::vector<Vector>& line) {
    std::vector<Vector> rail, sleepers;
    for (std::size_t i = 0; i < line.size(); ++i) {
        // The slope at a point comes from its two neighbours, or from the point and its one
        // neighbour at either end. Points must run from left to right, or the sleepers would come
        // to lie above the rail.
        const Vector down = (line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0]).Direction().Turned(-90);
        rail.push_back(line[i] + down * 0.13f);
        sleepers.push_back(line[i] + down * 0.38f);
    }
    // A broad dark stroke under a narrower one leaves a rim: (0.46 - 0.32) / 2 = 0.07 on either
    // side, and the same for the rail with 0.28 and 0.14.
    Beam(painter, sleepers, 0.46f, ink);
    Beam(painter, sleepers, 0.32f, wood);
    for (const Vector bolt : sleepers) Beam(painter, {bolt}, 0.1f, darkWood);
    Beam(painter, rail, 0.28f, ink);
    Beam(painter, rail, 0.14f, steel);
}

// Two legs stand one unit in from the segment's ends, with crosses between them down to `bottom`.
// With level rails at 0 and bottom at -6 the legs begin at -0.5, and crosses start at drops of
// 0.3, 2.7 and 5.1; the next, 7.5, would begin below the bottom.
static void PaintTrestle(Painter& painter, const PathSegment& segment, float bottom, Color color) {
    const auto under = [&](float along) {
        return Vector{segment.start.x + along, segment.HeightAt(segment.start.x + along) - 0.5f};
    };
    const Vector left = under(1), right = under(3);
    for (float drop = 0.3f; std::max(left.y, right.y) - drop > bottom; drop += storey) {
        Beam(painter, {left - Vector{0, drop}, right - Vector{0, drop + storey}}, 0.16f, color);
        Beam(painter, {right - Vector{0, drop}, left - Vector{0, drop + storey}}, 0.16f, color);
    }
    // A leg whose top is already below the bottom is left out, as it would otherwise be drawn
    // upwards.
    for (const Vector top : {left, right})
        if (top.y > bottom) Beam(painter, {top, {top.x, bottom}}, 0.32f, color);
}

void TrackView::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("camera", camera);
}

// The path must not be empty, since the first and last segments are the pattern for the spare
// ones. For a first start at x = 0 the spare ones begin at -4, -8 and -12; they keep the default
// type Line and are visible.
void TrackView::Show(const Track& track) {
    segments = track.path;
    for (int i = 0; i < spareSegments; ++i) {
        segments.insert(segments.begin(), {.start = segments.front().start - Vector{PathSegment::width, 0}});
        segments.push_back({.start = segments.back().start + Vector{PathSegment::width, 0}});
    }
}

void TrackView::Draw(Painter& painter) const {
    const Box view = camera->WorldBounds();
    // Measured at the middle, with a whole segment width to spare: in a view 16 wide, middles less
    // than 12 from the centre count. A segment is thus dropped when its near edge is 2 units
    // outside.
    const auto shown = [&](const PathSegment& segment) {
        return segment.visible && std::abs(segment.Middle().x - view.Centre().x) < view.Size().x / 2 + PathSegment::width;
    };
    for (std::size_t i = 0; i < segments.size(); ++i) {
        if (!shown(segments[i])) continue;
        // The choice hangs on the index alone, so a pillar stays the same while the camera moves.
        // The squares give 0, 1, 4, 2, 2, 4, 1 and then repeat, which looks less regular than
        // counting; the depths below go 0.9, 1.9, 1.4.
        const Sprite& pillar = InTurn(*this, pillars, i * i % 7);
        const Vector top = segments[i].Middle() - Vector{0, 0.9f + float(i * 5 % 3) * 0.5f};
        painter.Quad(pillar, painter.Placed(), Box::Around(top - Vector{0, pillar.Size().y / 2}, pillar.Size()));
    }
    for (const PathSegment& segment : segments)
        if (shown(segment)) PaintTrestle(painter, segment, view.min.y - 1, beams);

    std::vector<Vector> line;
    for (const PathSegment& segment : segments) {
        if (!shown(segment)) {
            if (!line.empty()) PaintRails(painter, std::exchange(line, {}));
            continue;
        }
        // Step 0 of a segment that continues a line would repeat the last point of the one before.
        // The first of a run therefore gives 9 points, half a unit apart, and each later one 8.
        for (int step = line.empty() ? 0 : 1; step <= stepsPerSegment; ++step) {
            const float x = segment.start.x + PathSegment::width * float(step) / stepsPerSegment;
            line.push_back({x, segment.HeightAt(x)});
        }
    }
    // A run that reaches the last segment has met no gap that would have painted it.
    if (!line.empty()) PaintRails(painter, line);
}

}
