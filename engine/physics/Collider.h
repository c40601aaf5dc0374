// Gives an object a shape: for fingers, queries, triggers and bodies. Its fields may be changed at any time.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/physics/Shape.h"

namespace engine {

class Body;

// It belongs to the nearest Body on or above its object; without one it stands wherever its object is put.
class Collider : public Drawable {
public:
    Vector offset;
    // Stops nothing, and reports what overlaps it (see ContactListener).
    bool trigger = false;
    bool touchable = true;
    float friction = 0.4f, bounce = 0;

    void Settings(SettingList& list) override;
    void Enabled() override;
    bool Draws() const override { return false; }
    bool TakesTouches() const override { return touchable; }
    Box Bounds() const override { return OwnShape().Bounds(); }
    bool Contains(Vector at) const override { return OwnShape().Contains(at); }

    Body* GetBody() const;
    // All of these are in the world, as it is now.
    const Shape& WorldShape() const;
    bool Covers(Vector point) const { return WorldShape().Contains(point); }
    Vector ClosestPoint(Vector to) const { return WorldShape().ClosestPoint(to); }
    bool Overlaps(const Collider& other) const { return WorldShape().Overlaps(other.WorldShape()); }

protected:
    // Paths that are filled; or lines, and single points, that are as thick as the radius makes them.
    struct Outline {
        std::vector<std::vector<Vector>> paths;
        bool filled = false;
        float radius = 0;
        bool operator==(const Outline&) const = default;
    };
    virtual Outline GetOutline() const = 0;

private:
    friend class Contacts;
    friend class Physics;
    friend class Simulation;
    const Shape& OwnShape() const;

    std::uint64_t serial = 0; // new each time that it is switched on
    mutable Outline outline;
    mutable Vector shapedOffset;
    mutable Shape ownShape, worldShape;
    mutable std::optional<Placement> shapedPlace;
    mutable int reshapings = 0;
};

class BoxCollider : public Collider {
public:
    void Settings(SettingList& list) override;
    Vector size{1, 1};

private:
    Outline GetOutline() const override;
};

class CircleCollider : public Collider {
public:
    void Settings(SettingList& list) override;
    float radius = 0.5f;

private:
    Outline GetOutline() const override;
};

// Round at both ends of its longer side.
class CapsuleCollider : public Collider {
public:
    void Settings(SettingList& list) override;
    Vector size{0.5f, 1};

private:
    Outline GetOutline() const override;
};

// Filled; it may be concave.
class PolygonCollider : public Collider {
public:
    void Settings(SettingList& list) override;
    std::vector<Vector> points;
    std::vector<std::vector<Vector>> paths; // further outlines beside `points`

private:
    Outline GetOutline() const override;
};

// An open line that stops things from both sides.
class EdgeCollider : public Collider {
public:
    void Settings(SettingList& list) override;
    std::vector<Vector> points;
    float radius = 0;

private:
    Outline GetOutline() const override;
};

}
