// Points, boxes, placements and colours. In the world y points up, and angles are degrees against the clock.
#pragma once
#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstdint>

namespace engine {

inline constexpr float pi = 3.14159265358979f;
constexpr float Radians(float degrees) {
    return degrees * (pi / 180);
}
constexpr float Degrees(float radians) {
    return radians * (180 / pi);
}

struct Vector {
    float x = 0, y = 0;

    static constexpr Vector Both(float size) { return {size, size}; }
    static Vector Towards(float degrees) { return {std::cos(Radians(degrees)), std::sin(Radians(degrees))}; }

    constexpr Vector operator+(Vector other) const { return {x + other.x, y + other.y}; }
    constexpr Vector operator-(Vector other) const { return {x - other.x, y - other.y}; }
    constexpr Vector operator*(Vector other) const { return {x * other.x, y * other.y}; }
    constexpr Vector operator/(Vector other) const { return {x / other.x, y / other.y}; }
    constexpr Vector operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vector operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vector operator-() const { return {-x, -y}; }
    constexpr Vector& operator+=(Vector other) { return *this = *this + other; }
    constexpr Vector& operator-=(Vector other) { return *this = *this - other; }
    constexpr Vector& operator*=(float factor) { return *this = *this * factor; }
    bool operator==(const Vector&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    float Angle() const { return Degrees(std::atan2(y, x)); }
    // Of length 1; no direction stays none.
    Vector Direction() const { return Length() > 1e-12f ? *this / Length() : Vector{}; }
    Vector Turned(float degrees) const {
        const Vector by = Towards(degrees);
        return {x * by.x - y * by.y, x * by.y + y * by.x};
    }
};

constexpr float Dot(Vector a, Vector b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Cross(Vector a, Vector b) {
    return a.x * b.y - a.y * b.x;
}
inline float Distance(Vector a, Vector b) {
    return (a - b).Length();
}

struct Box {
    Vector min, max;

    static constexpr Box Around(Vector centre, Vector size) { return {centre - size / 2, centre + size / 2}; }
    constexpr Vector Size() const { return max - min; }
    constexpr Vector Centre() const { return (min + max) / 2; }
    constexpr bool Contains(Vector at) const { return at.x >= min.x && at.x <= max.x && at.y >= min.y && at.y <= max.y; }
    constexpr bool Overlaps(const Box& other) const {
        return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y;
    }
    constexpr Box With(Vector at) const {
        return {{std::min(min.x, at.x), std::min(min.y, at.y)}, {std::max(max.x, at.x), std::max(max.y, at.y)}};
    }
    bool operator==(const Box&) const = default;
};

// Where something stands: a 2D affine matrix, and depth apart from it, so that a z scale of 0 harms nothing.
struct Placement {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0, z = 0, zScale = 1;

    constexpr Vector operator()(Vector at) const { return {a * at.x + c * at.y + x, b * at.x + d * at.y + y}; }
    // The upright box around a placed one.
    constexpr Box operator()(const Box& box) const {
        const Placement& place = *this;
        const Vector first = place(box.min);
        return Box{first, first}
            .With(place(box.max))
            .With(place(Vector{box.min.x, box.max.y}))
            .With(place(Vector{box.max.x, box.min.y}));
    }
    constexpr Placement operator*(const Placement& in) const {
        return {a * in.a + c * in.b,     b * in.a + d * in.b,     a * in.c + c * in.d, b * in.c + d * in.d,
                a * in.x + c * in.y + x, b * in.x + d * in.y + y, z + zScale * in.z,   zScale * in.zScale};
    }
    constexpr float Determinant() const { return a * d - b * c; }
    // The way back. Not a number where a scale is 0, so that every "is it inside?" says no.
    Vector Inside(Vector at) const {
        if (Determinant() == 0) return {NAN, NAN};
        const Vector from = at - Vector{x, y};
        return Vector{d * from.x - c * from.y, a * from.y - b * from.x} / Determinant();
    }
    bool operator==(const Placement&) const = default;
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color Hex(unsigned rgb, float alpha = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    // As bits, which is quicker than comparing four floats.
    constexpr bool IsWhite() const {
        using Bits = std::array<std::uint64_t, 2>;
        const Bits own = std::bit_cast<Bits>(*this), white = std::bit_cast<Bits>(Color{});
        return own[0] == white[0] && own[1] == white[1];
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    bool operator==(const Color&) const = default;
};

// Exactly `from` at share 0 and exactly `to` at 1; other shares are not clamped.
constexpr float Between(float from, float to, float share) {
    return share == 1 ? to : from + (to - from) * share;
}
constexpr Vector Between(Vector from, Vector to, float share) {
    return share == 1 ? to : from + (to - from) * share;
}
constexpr Color Between(Color from, Color to, float share) {
    return {Between(from.r, to.r, share), Between(from.g, to.g, share), Between(from.b, to.b, share),
            Between(from.a, to.a, share)};
}

}
