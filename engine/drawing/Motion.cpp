/*
 * Estimates how much the picture changes between two calls by comparing quads pairwise. TakeMarks
 * notes where each quad lies on the screen, and Follow sets these marks against those of the call
 * before. Pairs are matched by their place in the order of drawing alone, so doubtful ones are
 * skipped.
 */
#include "engine/drawing/Motion.h"
#include "engine/drawing/Projection.h"
#include "engine/drawing/Quads.h"

namespace engine {

namespace {

// What a change from nothing to all is worth, in heights of the screen.
constexpr float worthOfColor = 0.05f, worthOfEffect = 0.3f;
constexpr float worthOfShader = 0.006f; // of one's own, which may show anything
constexpr float smallest = 0.0015f;     // its area: sparks come and go by the dozen, and each seems to be where another was
constexpr float leap = 0.15f;           // what comes so far in one frame is something else

float Difference(std::uint32_t a, std::uint32_t b) {
    int most = 0;
    // The channel that differs most decides: 255 against 128 in one byte gives 127 / 255, about
    // 0.5.
    for (int shift = 0; shift < 32; shift += 8) most = std::max(most, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
    return float(most) / 255;
}

float Difference(Value a, Value b) {
    // Values may have any size, so the cap keeps an effect from counting for more than
    // worthOfEffect.
    return std::min(1.f, std::max({std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.z - b.z), std::abs(a.w - b.w)}));
}

}

void Motion::TakeMarks(const Painting& painting, std::span<const View> views) {
    marks.clear();
    for (const View& view : views) {
        const Projection onScreen(view);
        const Box screen{{}, view.pixels};
        for (const std::uint32_t number : painting.sequence) {
            const Painting::Piece& piece = painting.pieces[number];
            if (!Shows(view, piece.audience)) continue;
            for (std::uint32_t quad = piece.first; quad != piece.first + piece.count; ++quad) {
                const Vertex* corners = &painting.vertices[std::size_t(quad) * 4];
                const Box box = onScreen.Around(corners);
                // Both axes are divided by the height, so that distances compare in either
                // direction. On a view 1080 pixels high, a quad needs more than about 1750 square
                // pixels to be seen. Smaller ones still get a mark, which keeps the pairs in step.
                marks.push_back({{box.min / view.pixels.y, box.max / view.pixels.y},
                                 corners->uv,
                                 corners->color,
                                 box.Overlaps(screen) && AreaOf(box) > smallest * view.pixels.y * view.pixels.y});
            }
        }
    }
}

std::optional<float> Motion::Follow(const Painting& painting, std::span<const View> views) {
    // The old marks move aside before TakeMarks clears and refills the list.
    marks.swap(marksBefore);
    TakeMarks(painting, views);
    // From here on rowsBefore holds the new rows and rows the old ones. This comes before the
    // return below, so that the next call has something to compare with.
    const std::vector<Painting::Row> rows = std::exchange(rowsBefore, painting.rows);
    if (marks.size() != marksBefore.size() || rows.size() != rowsBefore.size()) return std::nullopt;
    float most = painting.shadings.empty() ? 0 : worthOfShader;
    for (std::size_t i = 0; i < marks.size(); ++i) {
        const Mark &now = marks[i], &before = marksBefore[i];
        if (!now.seen || !before.seen || now.picture != before.picture) continue;
        const float moved = std::max(Distance(now.box.min, before.box.min), Distance(now.box.max, before.box.max));
        // A leap drops the pair's change of colour too.
        if (moved < leap) most = std::max({most, moved, Difference(now.color, before.color) * worthOfColor});
    }
    for (std::size_t i = 0; i < rows.size(); ++i)
        most = std::max({most, Difference(rows[i].first, rowsBefore[i].first) * worthOfEffect,
                         Difference(rows[i].second, rowsBefore[i].second) * worthOfEffect});
    return most;
}

}
