// What a collider covers, as convex pieces, and the geometry that queries and triggers need.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace engine {

// All within `radius` of a point, a stretch between two points, or a convex polygon.
struct Piece {
    std::vector<Vector> points;
    float radius = 0;
};

class Shape {
public:
    struct Hit {
        float distance = 0;
        Vector point, normal;
    };

    Shape() = default;
    explicit Shape(std::vector<Piece> pieces);
    static Shape Circle(Vector centre, float radius) { return Shape({{{centre}, radius}}); }
    static Shape Rectangle(const Box& box);

    const std::vector<Piece>& Pieces() const { return pieces; }
    const Box& Bounds() const { return bounds; }
    // Circles stay round, by the greater scale. Nothing is left where a scale is 0.
    Shape Placed(const Placement& place) const;

    bool Contains(Vector at) const;
    bool Overlaps(const Shape& other) const;
    // The point itself if it lies inside, or if there are no pieces.
    Vector ClosestPoint(Vector to) const;
    // Where a circle that moves along a direction of length 1 first meets it; at distance 0 if it begins inside.
    std::optional<Hit> Sweep(Vector from, Vector direction, float distance, float radius) const;

private:
    std::vector<Piece> pieces;
    Box bounds;
};

// Positive if the points run against the clock.
float SignedArea(const std::vector<Vector>& outline);
// Of any outline, concave or not, in either direction.
std::vector<Piece> ConvexPieces(std::vector<Vector> outline);

}
