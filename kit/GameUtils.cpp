/*
 * Works out alpha, screen measures, scales, overlaps and angles from what it is handed, and keeps
 * no state of its own. The screen functions build on two boxes, one in world units and one in
 * pixels, whose widths give the pixels per unit.
 */
#include "kit/GameUtils.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"

using namespace engine;

namespace kit::GameUtils {

void SetAlpha(Ref<SpriteRenderer> renderer, float alpha) {
    if (renderer) renderer->OwnMaterial().color.a = alpha;
}

float GetAlpha(Ref<SpriteRenderer> renderer) {
    if (!renderer) return 0;
    // Without a material nothing fades the sprite, so it reads as opaque.
    return renderer->material ? renderer->material->color.a : 1;
}

Box ScreenBoundsUnits(const Camera& camera) {
    return camera.WorldBounds();
}

Box ScreenBoundsPixels(const Camera& camera) {
    return {{}, camera.TargetSize()};
}

float PixelsPerUnit(const Camera& camera) {
    return ScreenBoundsPixels(camera).Size().x / ScreenBoundsUnits(camera).Size().x;
}

bool IsTabletResolution(const Camera& camera) {
    const Vector size = ScreenBoundsUnits(camera).Size();
    // 4:3 is about 1.33 and counts as a tablet; 3:2 is 1.5 and does not.
    return size.x / size.y <= 1.4f;
}

// The larger ratio wins: 4x2 over a 2x2 box needs 0.5 and 1, so 1. Neither side of spriteSize may
// be zero.
Vector SizeToFitRect(Vector spriteSize, const Box& rect) {
    const Vector needed = rect.Size() / spriteSize;
    return Vector::Both(std::max(needed.x, needed.y));
}

Vector SizeToFitRect(const Sprite& texture, float pixelsPerUnit, const Box& rect) {
    return SizeToFitRect(texture.PixelSize() / pixelsPerUnit, rect);
}

Vector SizeToFitRect(const SpriteRenderer& renderer, const Box& rect) {
    return SizeToFitRect(renderer.sprite.Size(), rect);
}

bool Intersects(const Box& r1, const Box& r2, Box& area) {
    area = {{std::max(r1.min.x, r2.min.x), std::max(r1.min.y, r2.min.y)},
            {std::min(r1.max.x, r2.max.x), std::min(r1.max.y, r2.max.y)}};
    if (area.Size().x > 0 && area.Size().y > 0) return true;
    area = {};
    return false;
}

// The callback is taken by value, so the coroutine keeps its own through the wait.
static Task<> DelayedAction(Component&, float time, std::function<void()> callback) {
    co_await Seconds(time);
    callback();
}

Task<> ExecuteAfterTime(Component& component, float time, std::function<void()> callback) {
    return component.StartRoutine(DelayedAction(component, time, std::move(callback)));
}

float VectorAngle(Vector a, Vector b) {
    // atan2 gets x first, which turns the angle clockwise from up. For a = (0, 0) and b = (1, 0)
    // the way is (-1, 0): -90, then 270.
    const Vector way = a - b;
    return Degrees(std::atan2(way.x, way.y)) + (way.x < 0 ? 360 : 0);
}

}
