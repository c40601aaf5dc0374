#include "engine/drawing/Changes.h"
#include "engine/drawing/Projection.h"
#include "engine/drawing/Quads.h"
#include "engine/drawing/Texture.h"

namespace engine {

namespace {

constexpr float unseen = 0.2f;                       // of a pixel; it adds up until it is drawn
constexpr std::size_t mostAreas = 3;                 // each costs memory
constexpr float costOfArea = 0.08f;                  // of the screen: a round through all that is shown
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
                for (std::size_t i = 0; i < mark.corners.size(); ++i) mark.onScreen[i] = onScreen(from[i].at, from[i].z);
                mark.quad = quad;
                mark.drawable = piece.drawable;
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

// In looks, or since it has moved by more pixels than are tolerated.
bool Changes::Differs(const Mark& now, const Mark& before, float tolerance) const {
    const bool hasEffect = now.corners[0].how.row != 0;
    if (now.clip != before.clip || now.version != before.version || now.blend != before.blend || (hasEffect && effectsChanged))
        return true;
    for (std::size_t i = 0; i < now.corners.size(); ++i) {
        const Vertex &a = now.corners[i], &b = before.corners[i];
        if (a.uv != b.uv || a.color != b.color || a.how.mask != b.how.mask) return true;
        if (Distance(now.onScreen[i], before.onScreen[i]) > tolerance) return true;
    }
    return false;
}

// Back to where it was drawn: in the marks, so that small steps add up, and in the painting, so that it fits what lies beside it.
void Changes::PutBack(Mark& now, const Mark& before, Painting& painting) {
    now.corners = before.corners;
    now.onScreen = before.onScreen;
    now.box = before.box;
    for (std::size_t i = 0; i < now.corners.size(); ++i) {
        Vertex& corner = painting.vertices[std::size_t(now.quad) * 4 + i];
        corner.at = now.corners[i].at;
        corner.z = now.corners[i].z;
    }
}

// The quads of one drawable are put back together or not at all, or it would tear. What two views show is never put back: the
// painting has only one place for it.
void Changes::Compare(std::span<Mark> now, std::span<const Mark> before, Painting& painting) {
    for (std::size_t first = 0, end; first < now.size(); first = end) {
        for (end = first + 1; end < now.size() && AreOne(now[first], now[end]);) ++end;
        const float tolerance = now[first].isShownTwice ? 0 : mayLag;
        bool stays = true;
        for (std::size_t i = first; i < end && stays; ++i) stays = !Differs(now[i], before[i], tolerance);
        for (std::size_t i = first; i < end; ++i) {
            if (stays) {
                PutBack(now[i], before[i], painting);
            } else if (Differs(now[i], before[i], 0)) {
                Add(now[i]);
                Add(before[i]);
            }
        }
    }
}

void Changes::Add(const Mark& mark) {
    const Box seen = Common(mark.box, mark.clip);
    AddArea(
        Common({{std::floor(seen.min.x) - 1, std::floor(seen.min.y) - 1}, {std::ceil(seen.max.x) + 1, std::ceil(seen.max.y) + 1}},
               screen));
}

// Joins it with the nearest, as long as that costs less than to draw both, or there are too many.
void Changes::AddArea(Box area) {
    if (AreaOf(area) == 0) return;
    const auto joined = [&](const Box& other) { return other.With(area.min).With(area.max); };
    const auto growth = [&](const Box& other) { return AreaOf(joined(other)) - AreaOf(other) - AreaOf(area); };
    while (!areas.empty()) {
        const auto nearest = std::ranges::min_element(areas, {}, growth);
        if (growth(*nearest) > costOfArea * AreaOf(screen) && areas.size() < mostAreas) break;
        area = joined(*nearest);
        areas.erase(nearest);
    }
    areas.push_back(area);
}

// Where a drawable has come or gone, the lists are still alike before and after that place. So the marks are compared in pairs
// from both ends, up to the first drawable that shows other pictures. All that lies between is new, or gone.
void Changes::CompareAll(Painting& painting) {
    const std::span now(marks), before(marksBefore);
    const std::size_t common = std::min(now.size(), before.size());
    const auto cutsDrawable = [](std::span<const Mark> list, std::size_t at) {
        return at > 0 && at < list.size() && AreOne(list[at - 1], list[at]);
    };
    std::size_t first = 0, last = 0;
    while (first < common && AreAlike(now[first], before[first])) ++first;
    while (cutsDrawable(now, first) || cutsDrawable(before, first)) --first;
    while (last < common - first && AreAlike(now[now.size() - 1 - last], before[before.size() - 1 - last])) ++last;
    while (cutsDrawable(now, now.size() - last) || cutsDrawable(before, before.size() - last)) --last;
    Compare(now.first(first), before.first(first), painting);
    Compare(now.last(last), before.last(last), painting);
    for (const Mark& mark : now.subspan(first, now.size() - first - last)) Add(mark);
    for (const Mark& mark : before.subspan(first, before.size() - first - last)) Add(mark);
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
    effectsChanged = rows.size() != rowsBefore.size() ||
                     (!rows.empty() && std::memcmp(rows.data(), rowsBefore.data(), rows.size() * sizeof rows[0]));
    // Masks reach far, and shaders of one's own may show anything.
    const bool mayAllDiffer = screen != screenBefore || !std::ranges::equal(views, viewsBefore) || !painting.maskPages.empty() ||
                              !painting.shadings.empty();
    viewsBefore.assign(views.begin(), views.end());
    if (mayAllDiffer) return;

    areas.clear();
    mayLag = std::max(unseen, behind * screen.max.y);
    CompareAll(painting);
    float changed = 0;
    for (const Box& area : areas) changed += AreaOf(area);
    const bool nearlyAll = changed > AreaOf(screen) * mostInParts;
    if (nearlyAll) areas.assign(1, screen);
    // When that goes on, comparing costs more than it saves. Slow things alone do so in single frames.
    framesOfAll = nearlyAll ? framesOfAll + 1 : 0;
    if (framesOfAll > fewInARow) framesToRest = restFromComparing;
}

}
