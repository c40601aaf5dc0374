/*
 * Keeps a ball either asleep or awake, and measures how long it has lain still. A ball that starts
 * inactive falls for a second and then turns static. A touch from an awake ball makes it dynamic
 * again, and the waking spreads from neighbour to neighbour. LeavePhysics ends all this by
 * switching off body and collider.
 */
#include "games/dig/level/Ball.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"
#include "games/dig/level/Dish.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/terrain/Terrain.h"

using namespace engine;

namespace dig {

void Ball::Settings(SettingList& list) {
    list("isActive", isActive)("skin", skin)("face", face)("awakeFace", awakeFace)("palette", palette);
    list("transformationFx", transformationFx);
}

void Ball::Started() {
    if (isActive) TakeAnyColor();
    else Settle();
}

// Movement is measured from the remembered place, not from the last frame, so slow creeping adds
// up: at 0.06 a frame, the third frame is 0.18 away and resets the clock.
void Ball::Update() {
    constexpr float tremble = 0.15f;
    restedFor += FrameTime();
    if (Distance(object->position, restingPlace) < tremble) return;
    restingPlace = object->position;
    restedFor = 0;
}

bool Ball::LiesAgainstSand() const {
    constexpr float gap = 0.1f;
    const float radius = object->Get<CircleCollider>().radius * object->scale.x;
    return std::ranges::any_of(Physics::Of(*this).InCircle(object->WorldPosition(), radius + gap),
                               [](const Ref<Collider>& near) { return bool(near->object->FindAbove<shared::Terrain>()); });
}

void Ball::TakeAnyColor() {
    if (!palette.empty()) skin->color = Random(palette);
}

// The state is looked at again after the wait, since a ball woken within that second has to stay
// dynamic.
Task<> Ball::Settle() {
    co_await Seconds(1);
    if (!isActive) object->Get<Body>().type = BodyType::Static;
}

void Ball::CollisionEntered(const Contact& contact) {
    if (!isActive) {
        if (const Ref<Ball> other = contact.Other<Ball>(); other && other->isActive) Wake();
    } else if (contact.Other<Dish>() || (contact.other && contact.other->object->FindAbove<shared::Terrain>())) {
        shared::Sounds::Of(*this).Play("ballCollision");
    }
}

// Two bodies that stand still have no contact, so neighbours are found by their distance.
bool Ball::Touches(const Ball& other) const {
    // Local positions are compared, so both balls need the same parent. Radii of 0.2 and 0.25
    // count as touching up to 0.55 apart.
    constexpr float gap = 0.1f;
    const auto radius = [](const Ball& ball) { return ball.object->Get<CircleCollider>().radius * ball.object->scale.x; };
    return Distance(object->position, other.object->position) <= radius(*this) + radius(other) + gap;
}

// isActive is set before the neighbours are searched; otherwise two touching balls would wake each
// other without end.
void Ball::Wake() {
    isActive = true;
    restedFor = 0;
    object->Get<Body>().type = BodyType::Dynamic;
    face->sprite = awakeFace;
    TakeAnyColor();
    object->Parent()->Add(transformationFx, object->position);
    shared::Sounds::Of(*this).Play("diggingColourBalls");
    for (const Ref<Ball>& other : object->Parent()->FindAllBelow<Ball>())
        if (!other->isActive && Touches(*other)) other->Wake();
}

void Ball::LeavePhysics() {
    object->Get<Body>().SetEnabled(false);
    object->Get<CircleCollider>().SetEnabled(false);
}

}
