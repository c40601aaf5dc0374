// The two directions in which rectangles are laid out, and the room that is left at their four edges.
#pragma once
#include "engine/base/Geometry.h"

namespace engine {

class Node;

enum class Axis { X, Y };
inline constexpr Axis bothAxes[] = {Axis::X, Axis::Y};

constexpr float& Along(Vector& vector, Axis axis) {
    return axis == Axis::X ? vector.x : vector.y;
}
constexpr float Along(const Vector& vector, Axis axis) {
    return axis == Axis::X ? vector.x : vector.y;
}

// A piece of an axis, counted as one reads: from the left, or from the top.
struct Span {
    float start = 0, length = 0;
};

// In a file: one number for all, [sideways, upright], or [left, bottom, right, top].
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;

    static constexpr Edges All(float width) { return {width, width, width, width}; }
    constexpr float Before(Axis axis) const { return axis == Axis::X ? left : top; }
    constexpr float After(Axis axis) const { return axis == Axis::X ? right : bottom; }
    constexpr float Sum(Axis axis) const { return Before(axis) + After(axis); }
    constexpr Span Inside(Axis axis, float length) const { return {Before(axis), length - Sum(axis)}; }
    constexpr Box Inside(const Box& box) const { return {box.min + Vector{left, bottom}, box.max - Vector{right, top}}; }
    bool operator==(const Edges&) const = default;
};

void Read(Edges& edges, const Node& from);
Edges Between(const Edges& from, const Edges& to, float share);

}
