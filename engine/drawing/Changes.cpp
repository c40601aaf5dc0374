#include "engine/drawing/Changes.h"
#include "engine/drawing/Projection.h"
#include "engine/drawing/Quads.h"
#include "engine/drawing/Texture.h"

namespace engine {

namespace {

constexpr float unseen = 0.2f;        // of a pixel; it adds up until it is drawn
constexpr float slightly = 0.1f;      // of a colour, for what may stay behind
constexpr std::size_t mostAreas = 3;  // each costs a round through all that is shown, and memory for it
constexpr float smallest = 0.0015f;   // heights by heights: sparks come and go by the dozen, and each seems to be another
constexpr float leap = 0.15f;         // what comes so far in one frame is something else
constexpr float worthOfColor = 0.05f; // in heights, of a change from nothing to all
constexpr float worthOfEffect = 0.01f, worthOfShader = 0.006f;

float Difference(std::uint32_t a, std::uint32_t b) {
    int most = 0;
    for (int shift = 0; shift < 32; shift += 8) most = std::max(most, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
    return float(most) / 255;
}

}

void Changes::TakeMarks(const Painting& painting, std::span<const View> views) {
    marks.clear();
    for (const View& view : views) {
        const Projection onScreen(view);
        for (const std::uint32_t number : painting.sequence) {
            const Painting::Piece& piece = painting.pieces[number];
            if (!piece.texture || !Shows(view, piece.audience)) continue;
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
                mark.waited = 0;
                mark.box = box;
                mark.clip = clip;
                mark.texture = piece.texture;
                mark.version = piece.texture->Version();
                mark.blend = piece.blend;
                mark.effect = piece.shading ? cornersAlone - 1 : piece.effect;
            }
        }
    }
}

// The same picture, in about the same place of the list.
bool Changes::AreAlike(const Mark& a, const Mark& b) {
    return a.texture == b.texture && a.corners[0].uv == b.corners[0].uv && a.effect == b.effect;
}

void Changes::Compare(Mark& now, const Mark& before, bool effectsChanged, Painting& painting) {
    float farthest = 0, color = 0;
    bool same = now.clip == before.clip && now.version == before.version && now.blend == before.blend;
    for (std::size_t i = 0; i < now.corners.size(); ++i) {
        const Vertex &a = now.corners[i], &b = before.corners[i];
        farthest = std::max(farthest, Distance(a.at, b.at));
        color = std::max(color, Difference(a.color, b.color));
        same &= a.uv == b.uv && a.how.mask == b.how.mask;
    }
    const bool hasEffect = now.effect != std::uint8_t(Effect::None) && now.effect != cornersAlone;
    const bool isUnseen = color == 0 && farthest < unseen && !(hasEffect && effectsChanged);
    const bool staysBehind = !hasEffect && color < slightly && farthest < mayLag;
    if (same && (isUnseen || staysBehind)) {
        const Mark seen = std::exchange(now, before); // as it was drawn
        now.quad = seen.quad;
        if (!staysBehind) {
            now.inWorld = seen.inWorld; // the view may have moved along
            return;
        }
        ++now.waited;
        for (std::size_t i = 0; i < now.corners.size(); ++i) {
            Vertex& corner = painting.vertices[std::size_t(now.quad) * 4 + i];
            corner.at = now.inWorld[i];
            corner.color = now.corners[i].color;
        }
        return;
    }
    Add(now);
    Add(before);
    farthest /= float(before.waited + 1);
    const float height = screen.max.y;
    if (AreaOf(now.box) > smallest * height * height && farthest < leap * height)
        moved = std::max({*moved, farthest / height, color * worthOfColor, hasEffect && effectsChanged ? worthOfEffect : 0});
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

void Changes::Follow(Painting& painting, std::span<const View> views, float behind) {
    marks.swap(marksBefore);
    areas.clear();
    const Box screenBefore = std::exchange(screen, Box{{}, views.back().pixels});
    TakeMarks(painting, views);
    const std::vector<Painting::Row> rows = std::exchange(rowsBefore, painting.rows);
    const bool effectsChanged = rows.size() != rowsBefore.size() ||
                                (!rows.empty() && std::memcmp(rows.data(), rowsBefore.data(), rows.size() * sizeof rows[0]));

    mayLag = std::ranges::equal(views, viewsBefore) ? behind * screen.max.y : 0;
    viewsBefore.assign(views.begin(), views.end());

    // What came or went somewhere in the list leaves alike what lies before it and after it.
    const std::size_t common = std::min(marks.size(), marksBefore.size());
    std::size_t first = 0, last = 0;
    while (first < common && AreAlike(marks[first], marksBefore[first])) ++first;
    while (last < common - first && AreAlike(marks[marks.size() - 1 - last], marksBefore[marksBefore.size() - 1 - last])) ++last;
    moved = painting.shadings.empty() ? 0 : worthOfShader;
    const auto compare = [&](std::size_t now, std::size_t before) {
        Compare(marks[now], marksBefore[before], effectsChanged, painting);
    };
    for (std::size_t i = 0; i < first; ++i) compare(i, i);
    for (std::size_t i = 1; i <= last; ++i) compare(marks.size() - i, marksBefore.size() - i);
    for (std::size_t i = first; i < marks.size() - last; ++i) Add(marks[i]);
    for (std::size_t i = first; i < marksBefore.size() - last; ++i) Add(marksBefore[i]);
    if (first + last < common) moved.reset();

    // Masks reach far, and shaders of one's own may show anything.
    if (screen != screenBefore || !painting.maskPages.empty() || !painting.shadings.empty()) areas.assign(1, screen);
}

}
