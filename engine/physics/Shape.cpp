/*
 * Makes shapes of convex pieces, each with a radius around its core, and answers what they
 * contain, overlap or stop. ConvexPieces cuts an outline up, Placed moves the pieces, and the
 * constructor takes the bounds that Contains and Overlaps try first. These two and ClosestPoint
 * rest on ClosestInCore, whose distance is held against the radius. Sweep grows each piece by the
 * radius of the moving circle and lets a Ray meet its corners and sides.
 */
#include "engine/physics/Shape.h"

namespace engine {
namespace {

struct Stretch {
    Vector from, to;

    Vector Along() const { return to - from; }
    // Positive on the left, negative on the right, 0 on the line. It grows with the length, so
    // callers use just the sign.
    float Side(Vector at) const { return Cross(Along(), at - from); }
    Vector ClosestPoint(Vector at) const {
        const float square = Dot(Along(), Along());
        // Without a length, as for the side of a single point, the division would be by 0.
        return square > 0 ? Between(from, to, std::clamp(Dot(at - from, Along()) / square, 0.f, 1.f)) : from;
    }
    bool Crosses(const Stretch& other) const {
        // Strict, so ends that merely touch and parallel stretches do not count; Overlap finds
        // those by their corners.
        return Side(other.from) * Side(other.to) < 0 && other.Side(from) * other.Side(to) < 0;
    }
};

Stretch SideOf(const std::vector<Vector>& points, std::size_t index) {
    // Wraps around: two points give one stretch there and one back, a single point gives one
    // without length.
    return {points[index], points[(index + 1) % points.size()]};
}

bool Encloses(const std::vector<Vector>& convex, Vector at) {
    bool allLeft = convex.size() >= 3, allRight = allLeft;
    for (std::size_t i = 0; i < convex.size(); ++i) {
        const float side = SideOf(convex, i).Side(at);
        allLeft &= side >= 0;
        allRight &= side <= 0;
    }
    // Either direction of the outline will do, and the border counts as inside. Both are false for
    // a point outside, and both true if everything lies on one line, where there is no inside.
    return allLeft != allRight;
}

// Without the piece's radius.
Vector ClosestInCore(const Piece& piece, Vector to) {
    if (Encloses(piece.points, to)) return to;
    Vector best = piece.points[0];
    for (std::size_t i = 0; i < piece.points.size(); ++i) {
        const Vector point = SideOf(piece.points, i).ClosestPoint(to);
        if (Distance(point, to) < Distance(best, to)) best = point;
    }
    return best;
}

bool Reaches(const Piece& piece, Vector at, float extra = 0) {
    // With the other piece's radius as `extra`, two round pieces touch once their cores are no
    // further apart than both radii together.
    return Distance(ClosestInCore(piece, at), at) <= piece.radius + extra;
}

Vector ClosestIn(const Piece& piece, Vector to) {
    const Vector core = ClosestInCore(piece, to);
    return Distance(core, to) <= piece.radius ? to : core + (to - core).Direction() * piece.radius;
}

bool Overlap(const Piece& a, const Piece& b) {
    if (std::ranges::any_of(a.points, [&](Vector at) { return Reaches(b, at, a.radius); })) return true;
    if (std::ranges::any_of(b.points, [&](Vector at) { return Reaches(a, at, b.radius); })) return true;
    // Two bars crossed like a plus have no corner in each other, only sides that cross.
    for (std::size_t i = 0; i < a.points.size(); ++i)
        for (std::size_t k = 0; k < b.points.size(); ++k)
            if (SideOf(a.points, i).Crosses(SideOf(b.points, k))) return true;
    return false;
}

struct Ray {
    Vector from, direction;
    float distance;
    std::optional<Vector> normal; // of the nearest meeting so far

    void Meet(float at, Vector facing) {
        // Put as a denial so that a NaN is turned away too. Each meeting shortens the distance, so
        // that later ones count only if they are no further.
        if (!(at >= 0 && at <= distance)) return;
        distance = at;
        normal = facing;
    }
    void MeetCircle(Vector centre, float radius) {
        // How far the centre lies off the ray's line; this needs a direction of length 1.
        const float aside = Cross(direction, centre - from);
        if (radius <= 0 || std::abs(aside) > radius) return;
        // The way to the point beside the centre, less half the chord, is where the ray enters: a
        // centre at {8, 0} with radius 0.5 is met at 7.5.
        const float at = Dot(centre - from, direction) - std::sqrt(radius * radius - aside * aside);
        Meet(at, (from + direction * at - centre).Direction());
    }
    void MeetSide(const Stretch& side, float radius) {
        const float slant = Cross(direction, side.Along());
        // A ray along the side meets it at no single place; the circles at its ends stand for it.
        if (slant == 0) return;
        // The normal that faces the ray, so the side is moved out by the radius towards where the
        // ray comes from.
        const Vector facing = Vector{-side.Along().y, side.Along().x}.Direction() * (slant > 0 ? 1.f : -1.f);
        const Vector start = side.from + facing * radius - from;
        // How far along the side the meeting lies, from 0 to 1. For a ray from {} along {1, 0} and
        // a side from {5, -1} to {5, 1}, it is 1 / 2, and the distance 10 / 2 = 5.
        const float share = Cross(start, direction) / slant;
        if (share >= 0 && share <= 1) Meet(Cross(start, side.Along()) / slant, facing);
    }
};

float ScaleOfRadius(const Piece& piece, const Placement& place) {
    const Vector along = (piece.points.back() - piece.points.front()).Direction();
    if (along == Vector{}) return std::max(Vector{place.a, place.b}.Length(), Vector{place.c, place.d}.Length());
    // The area's growth divided by that of the length: a capsule along x, scaled by {-3, 2}, gets
    // 6 / 3 = 2.
    return std::abs(place.Determinant()) / Distance(place(along), place(Vector{})); // across the stretch
}

// Of an outline that runs against the clock: a corner that can be cut off.
bool IsEar(const std::vector<Vector>& outline, const std::vector<Vector>& corner) {
    // A flat corner passes as well. Points equal to one of the three are passed over, or the
    // corner would be stopped by its own ends.
    return SignedArea(corner) >= 0 &&
           std::ranges::none_of(outline, [&](Vector at) { return !std::ranges::count(corner, at) && Encloses(corner, at); });
}

}

float SignedArea(const std::vector<Vector>& outline) {
    float twice = 0;
    // A fan of triangles from the first corner, positive against the clock; fewer than three
    // corners give 0.
    for (std::size_t i = 2; i < outline.size(); ++i) twice += Cross(outline[i - 1] - outline[0], outline[i] - outline[0]);
    return twice / 2;
}

std::vector<Piece> ConvexPieces(std::vector<Vector> outline) {
    constexpr std::size_t mostCorners = 8; // that the simulation takes
    // IsEar counts on an outline against the clock.
    if (SignedArea(outline) < 0) std::ranges::reverse(outline);
    std::vector<Piece> pieces;
    while (outline.size() >= 3) {
        const std::size_t count = outline.size();
        // An outline is convex if it encloses all its own corners. With more than eight, ears are
        // cut off until it fits.
        if (count <= mostCorners && std::ranges::all_of(outline, [&](Vector at) { return Encloses(outline, at); })) {
            pieces.push_back({outline});
            break;
        }
        const auto corner = [&](std::size_t at) {
            return std::vector{outline[(at + count - 1) % count], outline[at], outline[(at + 1) % count]};
        };
        // Stops at the last corner at the latest, so each round removes one and the loop ends.
        std::size_t ear = 0;
        while (ear < count - 1 && !IsEar(outline, corner(ear))) ++ear; // one that crosses itself may have none
        // A flat corner, like the middle of a straight side, goes without leaving a piece.
        if (SignedArea(corner(ear)) > 0) pieces.push_back({corner(ear)});
        outline.erase(outline.begin() + std::ptrdiff_t(ear));
    }
    return pieces;
}

Shape::Shape(std::vector<Piece> all) : pieces(std::move(all)) {
    if (pieces.empty()) return;
    // Every piece needs at least one point.
    bounds = {pieces[0].points[0], pieces[0].points[0]};
    for (const Piece& piece : pieces)
        for (const Vector at : piece.points)
            bounds = bounds.With(at - Vector::Both(piece.radius)).With(at + Vector::Both(piece.radius));
}

Shape Shape::Rectangle(const Box& box) {
    return Shape({{{box.min, {box.max.x, box.min.y}, box.max, {box.min.x, box.max.y}}}});
}

Shape Shape::Placed(const Placement& place) const {
    // A scale of zero, or a number that is infinite or no number, gives a shape without pieces,
    // which overlaps nothing. Adding x and y checks both at once.
    if (!std::isnormal(place.Determinant()) || !std::isfinite(place.x + place.y)) return {};
    std::vector<Piece> placed = pieces;
    for (Piece& piece : placed) {
        // Before the points are moved, because the scale is read from the direction of the
        // unplaced stretch.
        if (piece.radius > 0) piece.radius *= ScaleOfRadius(piece, place);
        for (Vector& at : piece.points) at = place(at);
    }
    return Shape(std::move(placed));
}

bool Shape::Contains(Vector at) const {
    return bounds.Contains(at) && std::ranges::any_of(pieces, [&](const Piece& piece) { return Reaches(piece, at); });
}

bool Shape::Overlaps(const Shape& other) const {
    if (!bounds.Overlaps(other.bounds)) return false;
    for (const Piece& mine : pieces)
        for (const Piece& theirs : other.pieces)
            if (Overlap(mine, theirs)) return true;
    return false;
}

Vector Shape::ClosestPoint(Vector to) const {
    std::optional<Vector> best;
    for (const Piece& piece : pieces) {
        const Vector point = ClosestIn(piece, to);
        if (!best || Distance(point, to) < Distance(*best, to)) best = point;
    }
    return best.value_or(to);
}

std::optional<Shape::Hit> Shape::Sweep(Vector from, Vector direction, float distance, float radius) const {
    Ray ray{from, direction, distance};
    for (const Piece& piece : pieces) {
        // A start that already touches has no side it came from, so the normal points back along
        // the way.
        if (Reaches(piece, from, radius)) return Hit{0, ClosestIn(piece, from), -direction};
        for (std::size_t i = 0; i < piece.points.size(); ++i) {
            // Circles at the corners and sides moved outwards together form the outline of the
            // grown piece.
            ray.MeetCircle(piece.points[i], piece.radius + radius);
            ray.MeetSide(SideOf(piece.points, i), piece.radius + radius);
        }
    }
    if (!ray.normal) return std::nullopt;
    // The ray follows the circle's centre; going back by its radius against the normal gives the
    // point where it touches.
    return Hit{ray.distance, from + direction * ray.distance - *ray.normal * radius, *ray.normal};
}

}
