/*
 * Turns the weight of what is pinned in the slots into a height and a sign. Init builds the slots
 * from the wanted objects; from then on a change of pins has to be followed by Weigh or
 * WeighAtOnce, since nothing here watches for it. Both refresh the sign and take the height from
 * HeightFor. Weigh then animates towards it and ends in Arrive, which raises balanced at weight 0,
 * while WeighAtOnce raises nothing.
 */
#include "games/balance/level/Platform.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/balance/level/Bubble.h"
#include "games/balance/level/Looks.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace balance {

namespace {

const std::string risingSound = "fx_funnymath_platform_up", sinkingSound = "fx_funnymath_platform_down";

void StopMoveSounds(Sounds& sounds) {
    sounds.Stop(risingSound);
    sounds.Stop(sinkingSound);
}

}

void Platform::Settings(SettingList& list) {
    list("slot", slotTemplate)("slotRow", slotRow)("slotPitch", slotPitch)("sign", sign)("extent", extent);
    list("bridge", bridge)("raisedAngle", raisedAngle)("body", body)("highlightColor", highlightColor);
    list("maxPositionY", maxPositionY)("offsetFromScreenTop", offsetFromScreenTop);
    list("minPositionY", minPositionY)("offsetFromScreenBottom", offsetFromScreenBottom);
    list("stepDecreaseFactor", stepDecreaseFactor)("moveSpeed", moveSpeed)("minMoveTime", minMoveTime);
}

void Platform::Init(const PlatformInfo& wanted, const LevelInfo& level) {
    info = wanted;
    attributesInSign = level.AttributesInSign;
    maxDotsInSign = level.MaxDotsInSign;
    const auto sayWhatItNeeds = [this] { SayName(*this, Asked()); };
    const int count = int(info.ObjectInfos.size());
    for (int i = 0; i < count; ++i) {
        // The row is centred: with a pitch of 1, three slots stand at -1, 0 and 1, and two at -0.5
        // and 0.5.
        Slot& slot = slotRow->Add(slotTemplate, Vector{(float(i) - float(count - 1) / 2) * slotPitch, 0});
        slot.Init(*this, info.ObjectInfos[i].Weight < 1);
        slot.interacted.Subscribe(*this, sayWhatItNeeds);
        slots.push_back(slot);
    }
    sign->object->SetActive(count > 0);
    sign->interacted.Subscribe(*this, sayWhatItNeeds);
}

Objects Platform::Pinned(const Slot* except) const {
    Objects pinned;
    for (const Ref<Slot>& slot : slots)
        if (slot->PinnedBubble && slot.Get() != except) pinned.push_back(slot->PinnedBubble->content);
    return pinned;
}

// For a sum this is what is still lacking, with its sign: of a wanted 5 with 2 pinned, -3 remains.
// The other kinds name their first object, so there has to be one.
ObjectInfo Platform::Asked() const {
    return info.Kind == LevelKind::Numbers ? ObjectInfo{.Value = Weight()} : info.ObjectInfos.front();
}

void Platform::UpdateSign() {
    if (slots.empty()) return;
    const ObjectInfo asked = Asked();
    // A value of 0 still counts as one here, and so brings the smile when a sum is complete.
    if (asked.Value) sign->SetContentNumber(std::abs(*asked.Value), maxDotsInSign);
    else if (info.Kind == LevelKind::Tutorial) sign->SetContentEmpty();
    else if (attributesInSign) sign->SetContentAttribute(asked);
    else sign->SetContentShapes(asked, int(info.Missing(Pinned()).size()));
}

// It comes ever nearer to its limit, and so never leaves the screen.
float Platform::HeightFor(int weight) const {
    const float half = Camera::Main()->size;
    const float limit =
        weight > 0 ? std::min(maxPositionY, half - offsetFromScreenTop) : std::max(minPositionY, offsetFromScreenBottom - half);
    // With a factor of 0.7 and a limit of 3, weight 1 gives 0.9 and weight 2 gives 1.53. Weight 0
    // gives 0, whichever limit was taken.
    return limit * (1 - std::pow(stepDecreaseFactor, float(std::abs(weight))));
}

Box Platform::Reach() const {
    const Vector start{0, HeightFor(info.Weight({}))}, rest = object->Parent()->ToWorld({object->position.x, 0});
    // The box at height 0, joined with the same box at the height that the platform has without
    // pins.
    const Box way = extent.With(extent.min + start).With(extent.max + start);
    return {way.min + rest, way.max + rest};
}

void Platform::WeighAtOnce() {
    UpdateSign();
    object->position.y = HeightFor(Weight());
}

void Platform::Weigh() {
    UpdateSign();
    const float target = HeightFor(Weight()), way = target - object->position.y;
    // At rest on its target it stays silent, and balanced is not raised again. If it is moving,
    // even a way of 0 goes on, so that the new animation still ends in Arrive.
    if (way == 0 && !IsMoving()) return;
    StopMoveSounds(Sounds::Of(*this));
    if (way != 0) Sounds::Of(*this).Play(way > 0 ? risingSound : sinkingSound);
    move.Stop();
    move = Animate(*this, object->position.y, target, std::max(minMoveTime, std::abs(way) / moveSpeed), Ease::OutSine);
    move.OnComplete([this] { Arrive(); });
}

void Platform::Arrive() {
    StopMoveSounds(Sounds::Of(*this));
    if (Weight() == 0) balanced.Raise();
}

// What the bubbles come to stands over them once more, and they hop one after another, as if they were counted.
void Platform::Celebrate() {
    if (slots.empty()) return;
    if (info.Kind == LevelKind::Numbers) sign->SetContentNumber(std::abs(info.Weight({})), maxDotsInSign);
    sign->object->PunchScale({0.25f, 0.25f}, 0.8f);
    float delay = 0.15f;
    // The old delay is handed on while the next is stored: bubbles hop at 0.15, 0.4 and 0.65, and
    // an empty slot uses up no delay.
    for (const Ref<Slot>& slot : slots)
        if (slot->PinnedBubble) slot->PinnedBubble->Hop(std::exchange(delay, delay + 0.25f));
}

void Platform::MoveBridgeDown() {
    bridge->TurnTo(0, 0.55f, Ease::OutBounce);
    Sounds::Of(*this).Play("fx_funnymath_bridge_down");
}

void Platform::MoveBridgeUp() {
    bridge->TurnTo(raisedAngle, 0.35f, Ease::OutBack);
}

void Platform::SetHighlighted(bool on) {
    constexpr float blinkTime = 0.35f;
    // The blink repeats for ever, so it has to be stopped before another colour change begins.
    body->StopTweens();
    if (on) body->ColorTo(highlightColor, blinkTime).PingPong().Times(forEver);
    else body->ColorTo({}, blinkTime);
}

}
