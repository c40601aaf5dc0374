// Small things that many games need: chance, colours, the screen's shape, delays and angles.
#pragma once
#include "engine/base/Random.h"
#include "engine/scene/Object.h"

namespace engine {
class Camera;
class Sprite;
class SpriteRenderer;
}

namespace kit::GameUtils {

inline bool Chance(float rate) {
    return engine::Random(0, 1) < rate;
}
inline bool RandomBool() {
    return Chance(0.5f);
}
template <class T> T RandomOf(T a, T b) {
    return RandomBool() ? a : b;
}
// Throws for an empty list, where ArrayRandom gives T's empty value.
template <class T> T RandomOf(const std::vector<T>& items) {
    return engine::Random(items);
}
template <class T> T ArrayRandom(const std::vector<T>& items) {
    return items.empty() ? T{} : RandomOf(items);
}

template <class T> std::vector<T> ArrayRandomize(std::vector<T> items) {
    engine::Shuffle(items);
    return items;
}
// With dice of one's own, for an order that can be had again.
template <class T, class Dice> std::vector<T> ArrayRandomize(std::vector<T> items, Dice& dice) {
    std::shuffle(items.begin(), items.end(), dice);
    return items;
}

inline engine::Color ColorByHex(unsigned hex, float alpha) {
    return engine::Color::Hex(hex, alpha);
}
// Of the material's "_Color", not of the sprite's own colour. A missing renderer is left alone, and reads as 0.
void SetAlpha(engine::Ref<engine::SpriteRenderer> renderer, float alpha);
float GetAlpha(engine::Ref<engine::SpriteRenderer> renderer);

engine::Box ScreenBoundsUnits(const engine::Camera& camera);
engine::Box ScreenBoundsPixels(const engine::Camera& camera);
float PixelsPerUnit(const engine::Camera& camera);
bool IsTabletResolution(const engine::Camera& camera);

// The even scale at which a picture covers all of the rectangle.
engine::Vector SizeToFitRect(engine::Vector spriteSize, const engine::Box& rect);
engine::Vector SizeToFitRect(const engine::Sprite& texture, float pixelsPerUnit, const engine::Box& rect);
engine::Vector SizeToFitRect(const engine::SpriteRenderer& renderer, const engine::Box& rect);
// Edges that only touch do not overlap.
bool Intersects(const engine::Box& r1, const engine::Box& r2, engine::Box& area);

// As a routine of the component.
engine::Task<> ExecuteAfterTime(engine::Component& component, float time, std::function<void()> callback);

// Of a - b, in degrees with the clock from straight up: 0 to 360.
float VectorAngle(engine::Vector a, engine::Vector b);
inline engine::Vector RadianToVector2(float radian) {
    return {std::cos(radian), std::sin(radian)};
}
inline engine::Vector DegreeToVector2(float degree) {
    return engine::Vector::Towards(degree);
}
inline float InvertAngle(float angle) {
    return 360 - angle;
}
// With the sign of n.
inline float Mod(float a, float n) {
    return std::fmod(std::fmod(a, n) + n, n);
}
// The short way round: from -180 up to 180.
inline float AngleDiff(float angle1, float angle2) {
    return Mod(angle1 - angle2 + 180, 360) - 180;
}

}
