/*
 * Takes a bubble through its round: it appears in its slot, is dragged or flies off, is let go,
 * shrinks and appears at home again. Init must come first, as it sets the slot that the other
 * steps use. Drop and the end of AutoMoveBubble both lead to Release, which starts Respawn.
 */
#include "games/cats/level/Bubble.h"
#include "engine/scene/Settings.h"
#include "games/cats/level/BubbleFace.h"
#include "games/cats/sound/CatsAudioView.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/touch/Draggable.h"

using namespace engine;
using namespace shared;

namespace cats {

static constexpr float dragTime = 0.2f, autoMoveTime = 1.5f, hideTime = 0.2f, pulseTime = 0.5f;
static constexpr float tapReach = 0.5f; // in the world

void Slot::Settings(SettingList& list) {
    list("glow", glow);
}

void Bubble::Settings(SettingList& list) {
    list("face", face)("drag", drag)("area", area);
}

void Bubble::Init(const CatsBubbleInfo& content, Slot& home) {
    info = content;
    slot = home;
    face->Show(info);
    slot->glow->color = info.Color;
    drag->grabbed.Subscribe(*this, &Bubble::Grab);
    drag->dropped.Subscribe(*this, &Bubble::Drop);
    Appear();
    slot->glow->shown = true;
    PlayEffect(*this, "fx_cats_ball_appearance");
}

void Bubble::SetLocked(bool value) {
    locked = value;
    area->SetEnabled(!locked);
}

void Bubble::Appear() {
    object->SetWorldPosition(slot->object->WorldPosition());
    face->object->scale = {};
    sizing = face->object->ScaleTo({1, 1}, 0.3f, Ease::OutBack);
}

void Bubble::Grab() {
    flight.Stop();
    sizing.Stop();
    sizing = face->object->ScaleTo({1.15f, 1.15f}, 0.15f, Ease::OutBack);
    grabbedAt = object->WorldPosition();
    slot->glow->shown = false;
    PlayEffect(*this, "fx_cats_get_ball");
    // Delayed, so that a quick tap is over before the humming begins; Release stops the timer too.
    humming = CallAfter(*this, dragTime, [this] { PlayEffect(*this, "fx_cats_ball_moving", true); });
    pressed.Raise();
}

void Bubble::Drop() {
    const bool isTap = Distance(grabbedAt, object->WorldPosition()) < tapReach;
    if (isTap && !drag->Cancelled()) tapped.Raise();
    // A tap also counts as letting go, so it raises both tapped and freed. A cancelled drag raises
    // neither.
    Release(!drag->Cancelled());
}

void Bubble::RunHintPulsation() {
    sizing.Complete();
    sizing = face->object->PunchScale({0.2f, 0.2f}, pulseTime, 1);
}

void Bubble::AutoMoveBubble(Vector target) {
    slot->glow->shown = false;
    flight = object->MoveInWorldTo(target, autoMoveTime, Ease::InOutSine).OnComplete([this] {
        RemoteSounds::Of(*this).Play(Channel::Voice, info.clip.Id);
        Release(true);
    });
}

void Bubble::Release(bool offered) {
    // This must come before Respawn, which locks the bubble and takes it home: listeners still
    // find it unlocked where it was let go.
    if (offered) freed.Raise();
    humming.Stop();
    StopEffect(*this, "fx_cats_ball_moving");
    PlayEffect(*this, "fx_cats_ball_disappears");
    Respawn();
}

Task<> Bubble::Respawn() {
    // Locked while it shrinks and jumps home, so it cannot be grabbed or eaten halfway.
    SetLocked(true);
    sizing.Stop();
    co_await face->object->ScaleTo({}, hideTime, Ease::InBack);
    Appear();
    SetLocked(false);
    co_await Seconds(0.1);
    // It could be grabbed again in the tenth of a second since it was unlocked, and then the slot
    // must stay dark.
    slot->glow->shown = !drag->Held();
    PlayEffect(*this, "fx_cats_ball_appearance");
}

}
