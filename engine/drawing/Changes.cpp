#include "engine/drawing/Changes.h"
#include "engine/drawing/Projection.h"
#include "engine/drawing/Quads.h"
#include "engine/drawing/Texture.h"

namespace engine {

namespace {

constexpr float unseen = 0.2f;                       // of a pixel; it adds up until it is drawn
constexpr std::size_t mostAreas = 3;                 // each costs a round through all that is shown, and memory for it
constexpr float mostInParts = 0.8f;                  // of the screen
constexpr int fewInARow = 5, restFromComparing = 20; // frames

}

void Changes::TakeMarks(const Painting& painting, std::span<const View> views) {
    marks.clear();
    for (const View& view : views) {
        const Projection onScreen(view);
        for (const std::uint32_t number : painting.sequence) {
            const Painting::Piece& piece = painting.pieces[number];
            if (!piece.texture || !Shows(view, piece.audience)) continue;
            const auto showsIt = [&](const View& one) { return Shows(one, piece.audience); };
            const bool isShownTwice = std::ranges::count_if(views, showsIt) > 1;
            const Box clip = piece.clip ? view.Seen(piece.clip) : screen;
            for (std::uint32_t quad = piece.first; quad != piece.first + piece.count; ++quad) {
                const Vertex* from = &painting.vertices[std::size_t(quad) * 4];
                const Box box = onScreen.Around(from);
                if (!box.Overlaps(clip)) continue;
                Mark& mark = marks.emplace_back();
                std::copy_n(from, 4, mark.corners.begin());
                for (std::size_t i = 0; i < mark.corners.size(); ++i) {
                    Vector& at = mark.corners[i].at;
                    mark.inWorld[i] = at;
                    at = onScreen(at, mark.corners[i].z);
                }
                mark.quad = quad;
                mark.box = box;
                mark.clip = clip;
                mark.texture = piece.texture;
                mark.version = piece.texture->Version();
                mark.blend = piece.blend;
                mark.effect = piece.effect;
                mark.isShownTwice = isShownTwice;
            }
        }
    }
}

// The same picture, in about the same place of the list.
bool Changes::AreAlike(const Mark& a, const Mark& b) {
    return a.texture == b.texture && a.corners[0].uv == b.corners[0].uv && a.effect == b.effect;
}

// A quad that has only moved, and no farther than it may stay behind, is put back to where it was drawn: in the marks, so that
// its steps add up, and in the painting, so that what is drawn anew beside it fits. Of any other, both places are drawn anew.
// The painting has but one place for all views, so nothing is put back that two of them show.
void Changes::Compare(Mark& now, const Mark& before, bool effectsChanged, Painting& painting) {
    const bool hasEffect = now.corners[0].how.row != 0;
    bool same = now.clip == before.clip && now.version == before.version && now.blend == before.blend;
    float farthest = 0;
    for (std::size_t i = 0; i < now.corners.size(); ++i) {
        const Vertex &a = now.corners[i], &b = before.corners[i];
        farthest = std::max(farthest, Distance(a.at, b.at));
        same &= a.uv == b.uv && a.color == b.color && a.how.mask == b.how.mask;
    }
    if (!same || (hasEffect && effectsChanged) || farthest > (now.isShownTwice ? 0 : std::max(unseen, mayLag))) {
        Add(now);
        Add(before);
        return;
    }
    const std::uint32_t quad = now.quad;
    now = before;
    now.quad = quad;
    for (std::size_t i = 0; i < now.corners.size(); ++i) {
        Vertex& corner = painting.vertices[std::size_t(quad) * 4 + i];
        corner.at = now.inWorld[i];
        corner.z = now.corners[i].z;
    }
}

void Changes::Add(const Mark& mark) {
    const Box seen = Common(mark.box, mark.clip);
    AddArea(
        Common({{std::floor(seen.min.x) - 1, std::floor(seen.min.y) - 1}, {std::ceil(seen.max.x) + 1, std::ceil(seen.max.y) + 1}},
               screen));
}

// Joins it with those beside which it would be drawn twice, or when there are too many.
void Changes::AddArea(Box area) {
    for (std::size_t i = 0; i < areas.size();) {
        const Box joined = areas[i].With(area.min).With(area.max);
        const bool pays = AreaOf(joined) <= AreaOf(areas[i]) + AreaOf(area);
        if (!pays && areas.size() < mostAreas) {
            ++i;
            continue;
        }
        area = joined;
        areas.erase(areas.begin() + std::ptrdiff_t(i));
        i = 0;
    }
    if (AreaOf(area) > 0) areas.push_back(area);
}

// What came or went somewhere in the list leaves alike what lies before it and after it. So the marks are compared in pairs from
// both ends, up to the first pair that shows different pictures; whatever lies between is new, or gone.
void Changes::CompareAll(Painting& painting, bool effectsChanged) {
    const std::size_t common = std::min(marks.size(), marksBefore.size());
    std::size_t first = 0, last = 0;
    while (first < common && AreAlike(marks[first], marksBefore[first])) ++first;
    while (last < common - first && AreAlike(marks[marks.size() - 1 - last], marksBefore[marksBefore.size() - 1 - last])) ++last;
    const auto compare = [&](std::size_t now, std::size_t before) {
        Compare(marks[now], marksBefore[before], effectsChanged, painting);
    };
    for (std::size_t i = 0; i < first; ++i) compare(i, i);
    for (std::size_t i = 1; i <= last; ++i) compare(marks.size() - i, marksBefore.size() - i);
    for (std::size_t i = first; i < marks.size() - last; ++i) Add(marks[i]);
    for (std::size_t i = first; i < marksBefore.size() - last; ++i) Add(marksBefore[i]);
}

void Changes::Follow(Painting& painting, std::span<const View> views, float behind) {
    const Box screenBefore = std::exchange(screen, Box{{}, views.back().pixels});
    areas.assign(1, screen);
    if (framesToRest > 0) {
        if (--framesToRest == 0) viewsBefore.clear(); // there is nothing to compare the next one with
        return;
    }
    marks.swap(marksBefore);
    TakeMarks(painting, views);
    const std::vector<Painting::Row> rows = std::exchange(rowsBefore, painting.rows);
    const bool effectsChanged = rows.size() != rowsBefore.size() ||
                                (!rows.empty() && std::memcmp(rows.data(), rowsBefore.data(), rows.size() * sizeof rows[0]));
    // Masks reach far, and shaders of one's own may show anything.
    const bool mayAllDiffer = screen != screenBefore || !std::ranges::equal(views, viewsBefore) || !painting.maskPages.empty() ||
                              !painting.shadings.empty();
    viewsBefore.assign(views.begin(), views.end());
    if (mayAllDiffer) return;

    areas.clear();
    mayLag = behind * screen.max.y;
    CompareAll(painting, effectsChanged);
    float changed = 0;
    for (const Box& area : areas) changed += AreaOf(area);
    const bool nearlyAll = changed > AreaOf(screen) * mostInParts;
    if (nearlyAll) areas.assign(1, screen);
    // When that goes on, comparing costs more than it saves. Slow things alone do so in single frames.
    framesOfAll = nearlyAll ? framesOfAll + 1 : 0;
    if (framesOfAll > fewInARow) framesToRest = restFromComparing;
}

}
