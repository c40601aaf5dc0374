/*
 * Turns the fields of each kind of collider into shapes. A subclass describes itself as an
 * Outline, OwnShape makes convex or rounded pieces of it in the object's space, and WorldShape
 * puts them where the object stands. Both results are kept and made anew on demand.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"

namespace engine {

void Collider::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("offset", offset);
    list("trigger", trigger);
    list("touchable", touchable);
    list("friction", friction);
    list("bounce", bounce);
}

void Collider::Enabled() {
    Physics::Of(*this).Enlist(*this);
}

Body* Collider::GetBody() const {
    return object->FindAbove<Body>().Get();
}

const Shape& Collider::OwnShape() const {
    Outline now = GetOutline();
    // The fields are public and change without notice, so the outline is built and compared at
    // each call; only the costlier cutting into pieces is saved.
    if (now == outline && offset == shapedOffset) return ownShape;
    outline = std::move(now);
    shapedOffset = offset;
    std::vector<Piece> pieces;
    for (const std::vector<Vector>& path : outline.paths) {
        if (outline.filled) std::ranges::move(ConvexPieces(path), std::back_inserter(pieces));
        else if (path.size() == 1) pieces.push_back({path, outline.radius});
        else
            for (std::size_t i = 1; i < path.size(); ++i) pieces.push_back({{path[i - 1], path[i]}, outline.radius});
    }
    ownShape = Shape(std::move(pieces)).Placed({.x = offset.x, .y = offset.y});
    // Makes WorldShape place the new shape even if the object has not moved.
    shapedPlace.reset();
    ++reshapings;
    return ownShape;
}

const Shape& Collider::WorldShape() const {
    // This comes first, as it may reset `shapedPlace`, which is compared below.
    const Shape& own = OwnShape();
    const Placement place = object->World();
    if (std::exchange(shapedPlace, place) != place) worldShape = own.Placed(place);
    return worldShape;
}

void BoxCollider::Settings(SettingList& list) {
    Collider::Settings(list);
    list("size", size);
}

Collider::Outline BoxCollider::GetOutline() const {
    const Vector half = size / 2;
    return {.paths = {{-half, {half.x, -half.y}, half, {-half.x, half.y}}}, .filled = true};
}

void CircleCollider::Settings(SettingList& list) {
    Collider::Settings(list);
    list("radius", radius);
}

Collider::Outline CircleCollider::GetOutline() const {
    return {.paths = {{Vector{}}}, .radius = radius};
}

void CapsuleCollider::Settings(SettingList& list) {
    Collider::Settings(list);
    list("size", size);
}

Collider::Outline CapsuleCollider::GetOutline() const {
    const float radius = std::min(size.x, size.y) / 2;
    // A size of 0.5 by 1 gives a radius of 0.25 and a line from (0, -0.25) to (0, 0.25). Equal
    // sides shrink the line to a point, which leaves a circle.
    const Vector end = size / 2 - Vector::Both(radius);
    return {.paths = {{-end, end}}, .radius = radius};
}

void PolygonCollider::Settings(SettingList& list) {
    Collider::Settings(list);
    list("points", points);
    list("paths", paths);
}

Collider::Outline PolygonCollider::GetOutline() const {
    Outline all{.paths = paths, .filled = true};
    all.paths.push_back(points);
    return all;
}

void EdgeCollider::Settings(SettingList& list) {
    Collider::Settings(list);
    list("points", points);
    list("radius", radius);
}

Collider::Outline EdgeCollider::GetOutline() const {
    return {.paths = {points}, .radius = radius};
}

}
