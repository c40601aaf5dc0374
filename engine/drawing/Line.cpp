/*
 * Turns rows of points into textured quads, for fixed lines and for trails behind moving objects.
 * Stroke::Paint removes repeated points, measures the length, then walks the stretches: it makes a
 * rib at both ends of each, tilted where a corner can be mitred, and has Band join them. Colour,
 * width and tiling follow the distance from the first point, so the length must be known before
 * the first quad. A trail keeps its points and times side by side, newest first, and both lists
 * must change together.
 */
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

namespace {

constexpr int discPixels = 64;
constexpr float discRadius = 28;
constexpr float sharpestMitre = 0.8f; // the cosine of half the turn; sharper corners are not mitred

// Its middle column is a band with smooth edges, and its halves are round ends.
const Sprite& Disc() {
    static const Sprite disc = Sprite::FromPixels("line", Vector::Both(discPixels), [] {
        Pixels pixels(discPixels, discPixels);
        for (int y = 0; y < discPixels; ++y)
            for (int x = 0; x < discPixels; ++x) {
                // The centre lies at 31.5, between the two middle pixels, so the disc is
                // symmetrical.
                const float away = Distance({float(x), float(y)}, Vector::Both((discPixels - 1) / 2.f));
                // The edge fades over one pixel: alpha is 1 at a distance of 27.5 and 0 at 28.5.
                pixels.Row(y)[x] = Premultiplied(Color{}.WithAlpha(discRadius + 0.5f - away));
            }
        return pixels;
    });
    return disc;
}

// A quarter turn that keeps the length: (1, 0) becomes (0, 1).
Vector LeftOf(Vector direction) {
    return {-direction.y, direction.x};
}

// A cut across the band.
struct Rib {
    // toLeft reaches from the middle to the left edge of the quad, so it is half the width, longer
    // at a mitre.
    Vector at, toLeft;
    Color color;
    float along; // from the first point
};

// The two ribs must differ in along, or this divides by zero.
Rib RibBetween(const Rib& from, const Rib& to, float along) {
    const float share = (along - from.along) / (to.along - from.along);
    return {Between(from.at, to.at, share), Between(from.toLeft, to.toLeft, share), Between(from.color, to.color, share), along};
}

// Holds references only, so it must not outlive the call to Paint that makes it.
class Band {
public:
    Band(const Stroke& stroke, Painter& painter, const Placement& placement, float length)
        : stroke(stroke), painter(painter), placement(placement), length(length) {}

    Rib RibAt(Vector at, Vector across, float along) const {
        const float share = along / length;
        const float width = Between(stroke.width, stroke.endWidth.value_or(stroke.width), share);
        // The disc fills 28 of the 32 pixels from the middle to the edge of its picture. The quad
        // is made wider by 32 / 28 so that the visible band gets the asked width: for a width of
        // 28, half the quad is 16 and the visible half 14.
        const float withSoftEdge = stroke.sprite ? 1 : discPixels / 2 / discRadius;
        return {at, across * (width / 2 * withSoftEdge), Between(stroke.startColor, stroke.endColor, share), along};
    }

    void Stretch(const Rib& from, const Rib& to) const {
        if (!stroke.sprite) return Join(from, to, 0.5f, 0.5f);
        // Without a tile length the sprite is stretched once over the whole line. The lower bound
        // keeps a tiny tile length from making more than about 10,000 tiles.
        const float tile = std::max(stroke.tileLength > 0 ? stroke.tileLength : length, length / 10'000);
        // Cuts the stretch at tile borders. With tiles of 2, a stretch from 3 to 5 gives 3 to 4
        // with u from 0.5 to 1, then 4 to 5 with u from 0 to 0.5. As along runs on through
        // corners, so does the pattern.
        for (float number = std::floor(from.along / tile); number * tile < to.along; ++number) {
            const float start = std::max(from.along, number * tile);
            const float end = std::min(to.along, (number + 1) * tile);
            Join(RibBetween(from, to, start), RibBetween(from, to, end), start / tile - number, end / tile - number);
        }
    }

    // Half a disc, forwards (1) or backwards (-1).
    void RoundEnd(const Rib& rib, float way) const {
        // The round end is half of the disc's picture, which a sprite does not have.
        if (stroke.sprite) return;
        Rib tip = rib;
        // Left of left is backwards, hence the minus. The tip lies half a width away, which makes
        // the end a half circle.
        tip.at += LeftOf(rib.toLeft) * -way;
        Join(rib, tip, 0.5f, 1);
    }

private:
    void Join(const Rib& from, const Rib& to, float fromU, float toU) const {
        painter.Quad(stroke.sprite ? stroke.sprite : Disc(), placement,
                     {Corner{from.at - from.toLeft, {fromU, 0}, from.color}, Corner{to.at - to.toLeft, {toU, 0}, to.color},
                      Corner{to.at + to.toLeft, {toU, 1}, to.color}, Corner{from.at + from.toLeft, {fromU, 1}, from.color}});
    }

    const Stroke& stroke;
    Painter& painter;
    const Placement& placement;
    float length;
};

// Across two stretches where they meet, so that both keep their width; none at a sharp corner.
std::optional<Vector> Mitre(Vector direction, Vector other) {
    // The mean direction halves the turn, and dividing by the cosine lengthens the cut, by 1.25 at
    // most. A right angle has a cosine of about 0.71 and gets no mitre.
    const Vector mean = (direction + other).Direction();
    const float cosine = Dot(mean, direction);
    return cosine >= sharpestMitre ? std::optional(LeftOf(mean) / cosine) : std::nullopt;
}

std::vector<Vector> WithoutRepeats(std::span<const Vector> points, bool closed) {
    std::vector<Vector> path(points.begin(), points.end());
    // Appended before the repeats go, so that a closed path whose last point already equals its
    // first gets no empty stretch.
    if (closed && !path.empty()) path.push_back(path.front());
    const auto same = [](Vector a, Vector b) { return Distance(a, b) < 1e-4f; };
    path.erase(std::unique(path.begin(), path.end(), same), path.end());
    return path;
}

Box BoundsOf(std::span<const Vector> points, const Stroke& stroke, const Placement& world) {
    if (points.empty()) return {};
    const Vector reach = Vector::Both(std::max(stroke.width, stroke.endWidth.value_or(0)) / 2);
    // Starts from the first point, not from an empty box, which would draw the origin in.
    Box bounds{world.Inside(points[0]), world.Inside(points[0])};
    for (const Vector point : points) bounds = bounds.With(world.Inside(point - reach)).With(world.Inside(point + reach));
    return bounds;
}

}

void Stroke::Settings(SettingList& list) {
    list("width", width);
    list("endWidth", endWidth);
    list("startColor", startColor);
    list("endColor", endColor);
    list("sprite", sprite);
    list("tileLength", tileLength);
    list("roundEnds", roundEnds);
}

void Stroke::Paint(Painter& painter, std::span<const Vector> points, const Placement& placement, bool closed) const {
    const std::vector<Vector> path = WithoutRepeats(points, closed);
    // No points give -1, which skips both the loops and the dot below, so path[0] is not touched.
    const int stretches = int(path.size()) - 1;
    float length = 0;
    for (int i = 0; i < stretches; ++i) length += Distance(path[i], path[i + 1]);
    // One infinite or undefined coordinate in a stretch spoils the whole sum; then nothing is
    // painted.
    if (!std::isfinite(length)) return;
    // RibAt divides by the length, so a single point gets 1 instead of 0.
    const Band band(*this, painter, placement, length > 0 ? length : 1);
    // A single point becomes a dot made of two half discs.
    if (stretches == 0 && roundEnds)
        for (const float way : {-1.f, 1.f}) band.RoundEnd(band.RibAt(path[0], {0, 1}, 0), way);

    const auto directionOf = [&](int stretch) {
        // Wraps around for closed paths: of four stretches, -1 is the last and 4 the first.
        const int i = (stretch + stretches) % stretches;
        return (path[i + 1] - path[i]).Direction();
    };
    float along = 0;
    for (int i = 0; i < stretches; ++i) {
        const bool first = i == 0 && !closed;
        const bool last = i == stretches - 1 && !closed;
        const Vector direction = directionOf(i);
        // Neighbouring stretches work out the same mitre at their shared point, so their edges
        // meet.
        const auto behind = first ? std::nullopt : Mitre(direction, directionOf(i - 1));
        const auto ahead = last ? std::nullopt : Mitre(direction, directionOf(i + 1));
        const Rib from = band.RibAt(path[i], behind.value_or(LeftOf(direction)), along);
        along += Distance(path[i], path[i + 1]);
        const Rib to = band.RibAt(path[i + 1], ahead.value_or(LeftOf(direction)), along);
        band.Stretch(from, to);
        if (first && roundEnds) band.RoundEnd(from, -1);
        // At a corner too sharp for a mitre, a half disc fills the gap between the stretches,
        // whether or not the ends are round.
        if (last ? roundEnds : !ahead) band.RoundEnd(to, 1);
    }
}

void LineRenderer::Settings(SettingList& list) {
    Drawable::Settings(list);
    stroke.Settings(list);
    list("points", points);
    list("inWorld", inWorld);
    list("closed", closed);
}

void LineRenderer::Draw(Painter& painter) const {
    // Points in the world need no placement but the depth, which still comes from the object.
    stroke.Paint(painter, points, inWorld ? Placement{.z = painter.Placed().z} : painter.Placed(), closed);
}

Box LineRenderer::Bounds() const {
    return BoundsOf(points, stroke, inWorld ? object->World() : Placement{});
}

void TrailRenderer::Settings(SettingList& list) {
    Drawable::Settings(list);
    stroke.Settings(list);
    list("seconds", seconds);
    list("step", step);
    list("emitting", emitting);
}

void TrailRenderer::LateUpdate() {
    const double now = GetClock().time;
    // Follows first, so that the newest point has the current time before the old ones are cut.
    // Without emitting, the trail runs out and is cleared.
    if (emitting) Follow(now);
    Shorten(now - seconds);
}

// The newest point goes along with the object until it is a step away from the one before.
void TrailRenderer::Follow(double now) {
    // The new front entries are filled in just below. The former front point stays where it was
    // last put and becomes a fixed one.
    if (points.size() < 2 || Distance(points[0], points[1]) >= step) {
        points.emplace(points.begin());
        times.emplace(times.begin());
    }
    points[0] = object->WorldPosition();
    times[0] = now;
}

// The end glides from point to point.
void TrailRenderer::Shorten(double oldest) {
    // Times fall from front to back, so the count is also the index of the first point that is too
    // old.
    const auto kept = std::size_t(std::ranges::count_if(times, [oldest](double time) { return time > oldest; }));
    if (kept == 0) return Clear();
    if (kept == times.size()) return;
    // One point that is too old stays as the end to be moved.
    points.resize(kept + 1);
    times.resize(kept + 1);
    // With times 10, 9 and 8 and an oldest of 8.25, kept is 2 and the share 0.25: the end moves a
    // quarter of the way to the point before it. The divisor is above zero, since one time is
    // later than oldest and the other is not.
    const double share = (oldest - times[kept]) / (times[kept - 1] - times[kept]);
    points[kept] = Between(points[kept], points[kept - 1], float(share));
    // The moved end takes the time of its new place, so the next frame goes on from there.
    times[kept] = oldest;
}

void TrailRenderer::Clear() {
    points.clear();
    times.clear();
}

void TrailRenderer::Draw(Painter& painter) const {
    // While all points lie together nothing is painted, or round ends would leave a dot on a
    // resting object. An empty list never reaches points[0].
    const bool moved = std::ranges::any_of(points, [this](Vector point) { return Distance(point, points[0]) > 1e-3f; });
    if (moved) stroke.Paint(painter, points, {.z = painter.Placed().z});
}

Box TrailRenderer::Bounds() const {
    // Trail points are in the world, so they are always brought into the object's own space.
    return BoundsOf(points, stroke, object->World());
}

}
