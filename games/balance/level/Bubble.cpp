/*
 * Moves one bubble between floating, held, flying and pinned. A press, a flight to a place or
 * slot, and floating at a place begin with Free, which ends the drag, the flight and the floating
 * and empties the slot. A flight carries its own sequel, so that on landing the bubble floats or
 * is pinned. Lifting the finger moves nothing here: it raises dropped, and the listener picks what
 * comes next.
 */
#include "games/balance/level/Bubble.h"
#include "common/scene/Chance.h"
#include "common/scene/Placing.h"
#include "engine/base/Approach.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/balance/level/Looks.h"

using namespace engine;

namespace balance {

namespace {

constexpr float resizeTime = 0.15f;

// Where the straight way leaves the box; the goal, if it does not.
Vector WithinBounds(Vector from, Vector to, const Box& bounds) {
    // The part of the way that both axes allow. From (0, 0) to (10, 5) with x ending at 4, x
    // allows 4 / 10 = 0.4 and the answer is (4, 2), still on the straight line.
    float share = 1;
    for (const auto axis : {&Vector::x, &Vector::y}) {
        const float least = bounds.min.*axis, most = bounds.max.*axis;
        // With the start pulled inside, a goal beyond an edge differs from it on that axis, so the
        // division below never meets zero.
        from.*axis = std::clamp(from.*axis, least, most);
        if (const float edge = std::clamp(to.*axis, least, most); edge != to.*axis)
            share = std::min(share, (edge - from.*axis) / (to.*axis - from.*axis));
    }
    return Between(from, to, share);
}

}

void Bubble::Settings(SettingList& list) {
    list("skin", skin)("body", body)("positive", positive)("negative", negative)("face", face);
    list("shape", shape)("shapeGlow", shapeGlow)("number", number)("dots", dots);
    list("line", line)("pinFx", pinFx)("pulsation", pulsation)("highlight", highlight);
    list("minScale", minScale)("maxScale", maxScale)("maxSize", maxSize);
    list("moveTime", moveTime)("floatingRadius", floatingRadius)("floatingSpeed", floatingSpeed);
}

void Bubble::SetContent(const ObjectInfo& shown) {
    content = shown;
    positive->SetActive(content.Weight >= 0);
    negative->SetActive(content.Weight < 0);
    ShowShape(*shape, content);
    ShowGlow(*shapeGlow, content);
    // Reads shape->shown, so it must follow ShowShape.
    face->SetActive(!content.Value && !shape->shown);
    if (content.Value && content.IsDot) dots->count = std::abs(*content.Value);
    else if (content.Value) number->text = std::to_string(std::abs(*content.Value));
    Resize(OwnScale(), 0);
}

// Size 1 gives minScale and maxSize gives maxScale; with maxSize 10, Size 4 lies (4 - 1) / 9, a
// third of the way. The inner max keeps a maxSize of 1 from dividing by zero.
float Bubble::OwnScale() const {
    return Between(minScale, maxScale, float(std::clamp(content.Size, 1, maxSize) - 1) / float(std::max(maxSize - 1, 1)));
}

void Bubble::Resize(float diameter, float seconds) {
    radius = diameter / 2 + 0.05f;
    body->StopTweens();
    if (seconds > 0) body->ScaleTo(Vector::Both(diameter), seconds);
    else body->scale = Vector::Both(diameter);
}

bool Bubble::Covers(Vector at) const {
    return object->ToLocal(at).Length() <= radius;
}

// With radius 0.55, a neighbour 1.2 away gives 0.6, one 1.9 away is held to 0.7, and one 0.8 away
// still leaves 0.55.
void Bubble::SetRoom(float toNext) {
    object->Get<TouchArea>().radius = std::clamp(toNext / 2, radius, radius + 0.15f);
}

std::optional<Vector> Bubble::Finger() const {
    return finger ? std::optional(finger->InWorld()) : std::nullopt;
}

bool Bubble::Pressed(Touch& touch) {
    if (finger) return true; // the first finger keeps it
    InputElement::Pressed(touch);
    if (Locked()) return true;
    // Asked before Free, which empties the slot. finger is set only after it, or its EndDrag would
    // drop the new touch at once.
    wasPinned = bool(PinnedSlot());
    Free();
    finger = touch.Keep();
    line->target = touch.InWorld();
    line->ShowLine();
    skin->StopTweens();
    skin->ScaleTo({1.14f, 1.08f}, 0.3f, Ease::OutSine).PingPong().Times(forEver);
    StartDragging.Raise();
    return true;
}

void Bubble::Released(Touch& touch) {
    if (finger.get() != &touch) return;
    // The finger must be gone before dropped is raised: the drop looks for bubbles that no finger
    // holds, and this one may be among them.
    EndDrag();
    dropped.Raise(touch.cancelled ? object->WorldPosition() : touch.InWorld());
}

void Bubble::EndDrag() {
    // Clearing the finger first makes a second call do nothing, so StopDragging comes once for a
    // StartDragging.
    if (!std::exchange(finger, nullptr)) return;
    line->HideLine();
    skin->StopTweens();
    skin->ScaleTo({1, 1}, resizeTime);
    StopDragging.Raise();
}

void Bubble::ForceUnpin() {
    if (!slot) return;
    (PinnedSlot() ? slot->PinnedBubble : slot->PinningBubble) = nullptr;
    slot = nullptr;
    Resize(OwnScale(), resizeTime);
}

void Bubble::Free() {
    EndDrag();
    flight.Stop();
    floating.reset();
    // Kept for the event, which comes last so that its listeners find the slot already empty. A
    // bubble that was only flying there raises none.
    const Ref<Slot> left = PinnedSlot();
    ForceUnpin();
    if (left) Unpinned.Raise(*left);
}

void Bubble::FloatAt(Vector at) {
    Free();
    object->SetWorldPosition(at);
    floating = {.anchor = at};
    PickFloatingTarget();
}

// target is asked anew at each step, so the goal may move. The caller must see that floating is
// off, since Update would move the object too.
void Bubble::Fly(std::function<Vector()> target, float seconds, std::function<void()> landed) {
    const auto step = [=, this, from = object->WorldPosition()](float share) {
        object->SetWorldPosition(Between(from, target(), share));
    };
    flight = AnimateShare(*this, seconds, Ease::OutCubic, step).OnComplete(std::move(landed));
}

void Bubble::FlyTo(Vector at, std::optional<float> seconds) {
    Free();
    const Vector goal = WithinBounds(object->WorldPosition(), at, bounds);
    Fly([goal] { return goal; }, seconds.value_or(moveTime), [=, this] { FloatAt(goal); });
}

void Bubble::Hop(float delay) {
    skin->StopTweens();
    skin->scale = {1, 1};
    skin->MoveTo({0, 0.45f}, 0.18f, Ease::OutQuad).After(delay).PingPong().Times(4);
}

void Bubble::ComeBackIntoView() {
    if (!floating || bounds.Contains(floating->anchor)) return;
    const Vector home = common::Clamp(floating->anchor, bounds);
    Fly([home] { return home; }, moveTime, [=, this] { FloatAt(home); });
    // Keeps Update out of the flight, and makes the calls of the next frames return at once
    // instead of starting it over.
    floating.reset();
}

void Bubble::StartPinTo(Slot& target) {
    Free();
    if (const Ref<Bubble> rival = target.PinningBubble) rival->FloatAt(rival->object->WorldPosition());
    slot = target;
    slot->PinningBubble = *this;
    const auto land = [this] {
        ForcePinToSlot(*slot);
        pinFx->Play();
        Pinned.Raise(*slot);
    };
    Fly([this] { return slot->object->WorldPosition(); }, moveTime, land); // the platform may move meanwhile
    Resize(slot->pinnedBubbleScale, moveTime);
}

void Bubble::ForcePinToSlot(Slot& target) {
    Free();
    slot = target;
    slot->PinnedBubble = *this;
    object->SetWorldPosition(slot->object->WorldPosition());
    Resize(slot->pinnedBubbleScale, 0);
}

void Bubble::StopInteract() {
    SetLocked(true);
    pulsation->DestroyHint();
    highlight->DestroyHint();
    if (!PinnedSlot()) FloatAt(object->WorldPosition());
}

void Bubble::PickFloatingTarget() {
    const Vector anchor = floating->anchor;
    // Measured from the anchor, not the present place, so the bubble does not wander off. An axis
    // that would leave the bounds is turned round: at 3.9 with the edge at 4, +0.2 becomes -0.2.
    Vector offset = common::GetRandomPositionAround({}, floatingRadius * Random(0.5f, 1));
    for (const auto axis : {&Vector::x, &Vector::y})
        if (const float at = anchor.*axis + offset.*axis; at < bounds.min.*axis || at > bounds.max.*axis) offset.*axis *= -1;
    floating = {anchor, anchor + offset, Random(floatingSpeed / 2, floatingSpeed)};
}

void Bubble::Update() {
    if (finger) line->target = finger->InWorld();
    if (!floating) return;
    const Vector next = MoveTowards(object->WorldPosition(), floating->target, floating->speed * FrameTime());
    object->SetWorldPosition(next);
    if (next == floating->target) PickFloatingTarget();
}

void Bubble::LateUpdate() {
    if (PinnedSlot()) object->SetWorldPosition(slot->object->WorldPosition());
}

}
