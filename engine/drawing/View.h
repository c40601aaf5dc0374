// How the world is seen: by a camera in this moment, by the overlay, or for a render texture. It looks along z.
#pragma once
#include "engine/drawing/Drawable.h"

namespace engine {

class Camera;

// Screen points are pixels from the lower left; viewport points are the same in 0..1. `depth` is a z of the world.
struct View {
    // Shows exactly this box of the world.
    static View Of(const Box& world, Vector pixels);
    static View Overlay(Vector pixels);

    // All that tells perspective from orthographic.
    float HalfHeight(float depth = 0) const { return fieldOfView > 0 ? Widening() * (depth - z) : size; }
    float Widening() const { return std::tan(Radians(fieldOfView / 2)); }
    float PixelsPerUnit() const { return InFront(0) ? pixels.y / 2 / HalfHeight() : usualPixelsPerUnit; }
    bool InFront(float depth) const { return HalfHeight(depth) > nearest; }
    bool operator==(const View&) const = default;

    Vector ViewportToWorld(Vector point, float depth = 0) const;
    Vector WorldToViewport(Vector point, float depth = 0) const;
    Vector ScreenToWorld(Vector point, float depth = 0) const { return ViewportToWorld(point / pixels, depth); }
    Vector WorldToScreen(Vector point, float depth = 0) const { return WorldToViewport(point, depth) * pixels; }
    // The upright boxes round what it sees of the world, and round a placed box on the screen.
    Box WorldBounds(float depth = 0) const;
    Box OnScreen(const Placement& placement, const Box& box) const;
    // What a clip and those around it leave of the screen. Drawing and touches both ask here.
    Box Seen(const Clip* clip) const;

    static constexpr float nearest = 0.001f;

    Vector position;
    float z = -10, rotation = 0;
    float size = 5;        // half the height, if orthographic
    float fieldOfView = 0; // degrees from bottom to top; 0 is orthographic
    float aspect = 1;
    Vector pixels{1, 1};
    LayerMask layers;
    bool overlay = false;
    Ref<Camera> camera; // none for the overlay
};

}
