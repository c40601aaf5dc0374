#include "games/sandbox/Attachable.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"
#include "games/sandbox/GameLoop.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace sandbox {

void Attachable::Settings(SettingList& list) {
    list("attachedSort", attachedSort)("disableAttachedCollider", disableAttachedCollider)("catReactionType", catReactionType);
    list("mouthReactions", mouthReactions)("forceFlip", forceFlip)("reach", reach)("lift", lift);
    list("addedRotation", addedRotation)("detachZone", detachZone)("ignoreTypes", ignoreTypes);
}

void Attachable::Created() {
    GameLoop::Of(*this).attachables.Add(*this);
    if (detachZone > 0) Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, &Attachable::OnPress);
}

void Attachable::OnPress(const Touch& touch) {
    const GameLoop& loop = GameLoop::Of(*this);
    if (!attached || !touch.touched || !touch.touched->IsBelow(*loop.object)) return;
    if (Distance(touch.InWorld(), PlaceFor(*attached)) < detachZone) Release();
}

bool Attachable::Reaches(const Draggable& thing) const {
    return reach >= 0 && Running() && Distance(thing.object->WorldPosition(), PlaceFor(thing)) < reach + thing.radius;
}

Vector Attachable::PlaceFor(const Draggable& thing) const {
    return object->WorldPosition() + Vector{0, lift * thing.radius * thing.attachedResize}.Turned(object->WorldRotation());
}

void Attachable::Attach(Draggable& thing) {
    if (attached) return;
    thing.TakenBy(Holder::Point);
    attached = thing;
    thing.AttachedTo = this;
    Carry();
    thing.onAttached.Raise(*this);
    onAttached.Raise(thing);
}

void Attachable::Release(Vector impulse) {
    if (attached) attached->ApplyForce(impulse);
}

void Attachable::Carry() const {
    if (!attached) return;
    attached->object->position = PlaceFor(*attached);
    attached->object->rotation = object->WorldRotation() + addedRotation;
}

void Container::Settings(SettingList& list) {
    list("back", back)("front", front)("point", point)("emptiedByTap", emptiedByTap);
}

void Container::Created() {
    GameLoop::Of(*this).containers.Add(*this);
    if (emptiedByTap)
        object->Get<Draggable>().onTap.Subscribe(*this, [this] { point->Release({kit::GameUtils::RandomOf(-2.f, 2.f), 5}); });
}

void Container::Sort(int backOrder, int attachmentOrder, int frontOrder) {
    const bool carried = object->Get<Draggable>().Held();
    constexpr int dragging = int(SortOrder::Dragging);
    back->order = carried ? dragging - 2 : backOrder;
    point->attachedSort = SortOrder(carried ? dragging - 1 : attachmentOrder);
    front->order = carried ? dragging : frontOrder;
}

}
