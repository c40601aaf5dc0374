/*
 * Runs the dragging of bubbles into slots, and the slow drift of bubbles that are free. A drop
 * collects the slots under the bubble and asks the system, which picks one and calls Pin. Pin and
 * Unpin keep two references in step, the bubble's FilledSlot and the slot's PinnedBubble, and the
 * system's events tell the game. FlowObject moves a drifting bubble, and asks it through IFlowable
 * whether and where it may go.
 */
#include "games/shared/bubbles/Bubbles.h"
#include "common/scene/Chance.h"
#include "common/scene/Placing.h"
#include "engine/base/Approach.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace shared {

void BaseSlot::OnPin(BaseBubble& bubble) {
    // TryPin and IsAllSlotsFilled read this, so an override of OnPin has to call the base or the
    // slot still counts as free.
    PinnedBubble = bubble;
}

void BaseBubble::Created() {
    DragStarted.Subscribe(*this, &BaseBubble::Drag);
    DragFinished.Subscribe(*this, &BaseBubble::Drop);
}

void BaseBubble::Drag() {
    // A bubble lifted out of a slot already overlaps it, so no trigger need be entered; the hover
    // is given here by hand.
    for (const Ref<BaseSlot>& slot : GetOverlayedSlots()) Hover(slot, true);
    if (FilledSlot) Unpin();
    OnDrag();
}

void BaseBubble::Drop() {
    const auto under = GetOverlayedSlots();
    // Calls the slot directly, because Hover does nothing for a bubble that is not being dragged.
    for (const Ref<BaseSlot>& slot : under) slot->OnHover(false);
    // Over no slot the bubble just stays within bounds; a refused pin also raises OnWrongPinEvent.
    // OnDrop follows in each case.
    if (under.empty()) ClampBubblePosition();
    else if (!system->TryPin(*this, under)) OnPinFailed();
    OnDrop();
}

void BaseBubble::Hover(Ref<BaseSlot> slot, bool isHovered) const {
    if (slot && IsDragged() && !slot->Locked) slot->OnHover(isHovered);
}

std::vector<Ref<BaseSlot>> BaseBubble::GetOverlayedSlots() const {
    const Physics& physics = Physics::Of(*this);
    std::vector<Ref<BaseSlot>> found;
    for (const Ref<Collider>& other :
         physics.Overlapping(object->Get<Collider>(), {.layers = physics.LayersMetBy(object->layer)}))
        if (const Ref<BaseSlot> slot = other->object->Find<BaseSlot>()) found.push_back(slot);
    return found;
}

void BaseBubble::Pin(BaseSlot& slot) {
    if (FilledSlot) Unpin();
    // Set before the two OnPin calls, as the bubble's own reads the slot's position from it.
    FilledSlot = slot;
    slot.OnPin(*this);
    OnPin();
}

void BaseBubble::Unpin() {
    // The reference is cleared before the slot hears of it. OnUnpin runs even if the bubble was in
    // no slot.
    if (const Ref<BaseSlot> slot = std::exchange(FilledSlot, nullptr)) slot->OnUnpin();
    OnUnpin();
}

void BaseBubble::Lock(bool state) {
    if (state == Locked()) return;
    SetLocked(state);
    OnLock(state);
}

void BaseBubble::ClampBubblePosition() {
    // Goes through the virtual MoveTo, so a FlowBubble gets a new goal where it was dropped
    // instead of drifting on to its old one.
    MoveTo(common::Clamp(object->WorldPosition(), system->MoveBounds));
}

void BaseBubble::OnPin() {
    object->SetWorldPosition(FilledSlot->object->WorldPosition());
    system->OnPinEvent.Raise(*this);
}

void BaseBubble::OnUnpin() {
    system->OnUnpinEvent.Raise(*this);
}

void BaseBubble::OnPinFailed() {
    ClampBubblePosition();
    system->OnWrongPinEvent.Raise(*this);
}

void BaseBubble::OnDrag() {
    system->OnDragEvent.Raise(*this);
}

void BaseBubble::OnDrop() {
    system->OnDropEvent.Raise(*this);
}

void BaseBubbleSystem::Settings(SettingList& list) {
    list("bubblePrefab", bubblePrefab)("slotPrefab", slotPrefab)("bubblesContainer", bubblesContainer);
    list("MoveBounds", MoveBounds)("globalSpawnBounds", globalSpawnBounds)("checkRulesOnPin", checkRulesOnPin);
}

BaseBubble& BaseBubbleSystem::SpawnBubble(std::optional<Box> spawnBounds) {
    const Vector anywhere = common::GetRandomPosition(spawnBounds.value_or(globalSpawnBounds));
    BaseBubble& bubble = (bubblesContainer ? *bubblesContainer : *object).Add(bubblePrefab);
    bubble.system = *this;
    // MoveBounds is applied last and so has the final word: with limits of 10 and then 8, a 12
    // becomes 10, then 8.
    bubble.SpawnPosition = common::Clamp(common::Clamp(anywhere, globalSpawnBounds), MoveBounds);
    bubble.object->SetWorldPosition(bubble.SpawnPosition);
    return *bubbles.emplace_back(bubble);
}

BaseSlot& BaseBubbleSystem::SpawnSlot(Ref<Object> parent) {
    return *slots.emplace_back((parent ? *parent : *object).Add(slotPrefab));
}

void BaseBubbleSystem::DestroyBubbles() {
    // The list is emptied before anything is destroyed; the check skips bubbles that are already
    // gone.
    for (const Ref<BaseBubble>& one : std::exchange(bubbles, {}))
        if (one) one->object->Destroy();
}

void BaseBubbleSystem::DestroySlots() {
    for (const Ref<BaseSlot>& one : std::exchange(slots, {}))
        if (one) one->object->Destroy();
}

bool BaseBubbleSystem::TryPin(BaseBubble& bubble, std::vector<Ref<BaseSlot>> among) {
    std::erase_if(among, [](const Ref<BaseSlot>& slot) { return slot->Locked || slot->PinnedBubble; });
    if (among.empty()) return false;
    const Vector from = bubble.object->WorldPosition();
    // Only the nearest free slot is tried. If the rule refuses it, the bubble is not offered to
    // one further away.
    BaseSlot& nearest =
        *std::ranges::min(among, {}, [&](const auto& slot) { return Distance(from, slot->object->WorldPosition()); });
    const bool fits = !checkRulesOnPin || CheckOnRightPin(bubble, nearest);
    if (fits) bubble.Pin(nearest);
    else nearest.OnWrongPin();
    return fits;
}

bool BaseBubbleSystem::IsAllSlotsFilled() const {
    // Slots that are gone count as filled, and with no slots at all the answer is true.
    return std::ranges::all_of(slots, [](const Ref<BaseSlot>& slot) { return !slot || slot->PinnedBubble; });
}

std::vector<Ref<BaseBubble>> BaseBubbleSystem::UnpinAllBubbles(bool unpinLockedBubbles) {
    std::vector<Ref<BaseBubble>> pinned = bubbles;
    std::erase_if(pinned, [&](const auto& one) { return !one || !one->FilledSlot || (one->Locked() && !unpinLockedBubbles); });
    for (const Ref<BaseBubble>& one : pinned) {
        one->Unpin();
        one->MoveToSpawnPosition();
    }
    // Raised once, after all have been sent back, even if none was pinned.
    OnAllBubblesUnpin.Raise();
    return pinned;
}

void FlowObject::Settings(SettingList& list) {
    list("flowSpeed", flowSpeed)("directMoveSpeed", directMoveSpeed)("flowDistance", flowDistance);
}

static float WholeOrHalf(float value) {
    return kit::GameUtils::RandomOf(value, value / 2);
}

void FlowObject::StartFlow() {
    HeadFor(common::GetRandomPositionAround(object->WorldPosition(), WholeOrHalf(flowDistance)), false);
}

void FlowObject::FlowTo(Vector target) {
    // A push becomes a direct move itself, so further pushes are ignored until the goal is
    // reached.
    if (!isMovingDirectly) MoveTo(target);
}

void FlowObject::HeadFor(Vector target, bool directly) {
    isMovingDirectly = directly;
    // The goal is clamped here, so drifts, pushes and moves all aim within the bounds.
    goal = common::Clamp(target, object->Get<IFlowable>().MoveBounds());
    speed = directly ? directMoveSpeed : WholeOrHalf(flowSpeed);
}

void FlowObject::Update() {
    if (!object->Get<IFlowable>().CanFlow()) return;
    const Vector at = MoveTowards(object->WorldPosition(), goal, speed * FrameTime());
    object->SetWorldPosition(at);
    // Arrival starts the next drift, which also ends a direct move. While CanFlow is false the
    // goal is kept.
    if (at == goal) StartFlow();
}

void FlowBubble::Settings(SettingList& list) {
    list("pushByOthers", pushByOthers);
}

void FlowBubble::TriggerStayed(const Contact& contact) {
    const Ref<FlowBubble> other = contact.Other<FlowBubble>();
    if (!other || !pushByOthers || !CanFlow()) return;
    const Vector own = object->WorldPosition();
    // Aims one unit straight away from the other bubble: at 2,1 with the other at 1,1 the goal is
    // 3,1.
    object->Get<FlowObject>().FlowTo(own + (own - other->object->WorldPosition()).Direction());
}

void AddBubbleComponents(Components& components) {
    components.Add<BaseBubbleSystem, BaseBubble, BaseSlot, FlowBubble, FlowObject>();
}

}
