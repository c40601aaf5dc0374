#include "games/sandbox/Draggable.h"
#include "common/scene/Placing.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/Attachable.h"
#include "games/sandbox/GameLoop.h"
#include "games/sandbox/kittens/CatAttachable.h"
#include "games/sandbox/toys/Water.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace sandbox {

static constexpr float throwShare = 0.1f, fastestThrow = 20, dustSpeed = 2.5f;

static CollisionWith Classify(const Object& other) {
    using enum CollisionWith;
    constexpr std::pair<std::string_view, CollisionWith> beginnings[] = {{"floor_water", Water},     {"floor", Floor},
                                                                         {"plank", Plank},           {"slide", Slides},
                                                                         {"trampoline", Trampoline}, {"kitty", Kitty}};
    const std::string name = ToLower(other.name);
    for (const auto& [beginning, type] : beginnings)
        if (name.starts_with(beginning)) return type;
    return Unknown;
}

void Draggable::Settings(SettingList& list) {
    list("objectType", objectType)("radius", radius)("look", look)("attachedResize", attachedResize);
    list("notAttachable", notAttachable)("notFloatingInWater", notFloatingInWater)("mouthReactions", mouthReactions);
}

void Draggable::Created() {
    body = object->Find<Body>();
    group = object->Find<Group>();
    restScale = object->scale;
    Loop().draggables.Add(*this);
    if (!notFloatingInWater) object->Add<WaterFloat>();
}

void Draggable::LateUpdate() {
    if (!group) return;
    group->order = Order();
    object->z = -0.001f * float(RankByHeight(*object));
}

int Draggable::Order() const {
    if (holder == Holder::Finger) return int(SortOrder::Dragging);
    if (holder == Holder::Kitten) return 1; // within the kitten's own group
    return AttachedTo ? int(AttachedTo->attachedSort) : int(Loop().bands.at(NameOf(objectType)));
}

bool Draggable::CanBeTouched() const {
    return !untouchable && holder != Holder::Kitten && !(AttachedTo && AttachedTo->disableAttachedCollider);
}

void Draggable::TakenBy(Holder next) {
    const Ref<Attachable> left = std::exchange(AttachedTo, nullptr);
    if (left) left->attached = nullptr;
    if (holder == Holder::Kitten) object->SetParent(*Loop().object);
    if (holder == Holder::Kitten || next != Holder::Nobody) object->rotation = 0;
    holder = next;
    object->StopTweens();
    object->scale = restScale * (next == Holder::Point ? attachedResize : 1);
    body->velocity = {};
    body->angularVelocity = 0;
    body->SetEnabled(next == Holder::Nobody);
    if (!left) return;
    onDetached.Raise(*left);
    left->onDetached.Raise(*this);
}

void Draggable::ApplyForce(Vector impulse) {
    if (holder != Holder::Nobody) {
        TakenBy(Holder::Nobody);
        object->position.y = std::max(object->position.y, Loop().area.min.y + radius);
    }
    body->velocity += impulse;
}

void Draggable::PopIn() {
    const Vector full = std::exchange(look->scale, {});
    look->ScaleTo(full, 0.5f, Ease::OutElastic);
}

CatMouthReactionType Draggable::GetCatMouthReaction() const {
    return mouthReactions.empty() ? CatMouthReactionType::Disdain : Random(mouthReactions);
}

void Draggable::Follow(Vector goal) {
    constexpr float leastStep = 1e-3f;
    const Box& area = Loop().area;
    goal = common::Clamp(goal, {area.min + Vector::Both(radius), area.max - Vector::Both(radius)});
    if (Distance(goal, object->position) > leastStep) lastStep = goal - object->position;
    object->position = goal;
}

void Draggable::LetGo() {
    // The clock stands still when play time ends with a toy in the hand.
    const Vector speed = FrameTime() > 0 ? lastStep * (throwShare / FrameTime()) : Vector{};
    ApplyForce(speed.Direction() * std::min(speed.Length(), fastestThrow));
    if (!GoToKitten() && !notAttachable) GoToPoint();
}

bool Draggable::GoToKitten() {
    if (objectType == DraggableObjectType::Cat) return false;
    const Ref<CatAttachable> kitten = shared::Nearest(Loop().catAttachables.All(), object->position, CatAttachable::reach);
    if (kitten) kitten->Offer(*this);
    return holder == Holder::Kitten;
}

void Draggable::GoToPoint() {
    std::vector<Ref<Attachable>> near = Loop().attachables.All();
    std::erase_if(near, [this](const Ref<Attachable>& point) { return point->attached || !point->Reaches(*this); });
    std::ranges::sort(near, {},
                      [this](const Ref<Attachable>& point) { return Distance(point->PlaceFor(*this), object->position); });
    for (const Ref<Attachable>& point : near)
        if (point->Allows(objectType)) return point->Attach(*this);
    if (!near.empty()) onDeniedAttach.Raise(*near.front());
}

void Draggable::CollisionEntered(const Contact& contact) {
    if (holder != Holder::Nobody || !contact.other) return;
    const CollisionWith type = Classify(*contact.other->object);
    if (GameLoop& loop = Loop(); loop.IsOnScreen(*object)) {
        const bool hard = contact.relativeVelocity.Length() > dustSpeed;
        if (type == CollisionWith::Floor && GetClock().time > 0.5) loop.Play("grass"); // not as the scene settles
        if (type == CollisionWith::Floor && hard) loop.PlayPoof({object->position.x, contact.point.y});
        if (type == CollisionWith::Trampoline) loop.Play("trampoline");
        if (type == CollisionWith::Water) loop.Play("objectInWater");
    }
    onCollisionEnter.Raise(type, contact);
}

void Spawner::Settings(SettingList& list) {
    list("templates", templates)("countsEachKind", countsEachKind);
}

Draggable& Spawner::Spawn(GameLoop& loop, Vector at, Ref<Attachable> point, std::optional<int> index) {
    constexpr int mostLoose = 5;
    const int kind = index ? *index : RandomInteger(0, int(templates.size()));
    Draggable& made = loop.object->Add(templates.at(kind), at);
    if (point) point->Attach(made);

    std::vector<Ref<Draggable>>& copies = spawned[countsEachKind ? kind : 0];
    std::erase_if(copies, [](const Ref<Draggable>& copy) { return !copy; });
    const auto unattached = std::ranges::count_if(copies, [](const Ref<Draggable>& copy) { return !copy->AttachedTo; });
    const auto oldest = std::ranges::find_if(copies, [](const Ref<Draggable>& copy) { return copy->Loose(); });
    if (unattached + !point > mostLoose && oldest != copies.end()) {
        loop.PlayPoof((*oldest)->object->position);
        (*oldest)->object->Destroy();
    }
    copies.push_back(made);
    return made;
}

}
