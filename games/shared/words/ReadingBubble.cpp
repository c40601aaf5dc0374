/*
 * Takes one bubble through its life: Init places it unseen and locked, ShowBubble lets it grow and
 * unlocks it, and then it either bursts and returns or flies to a slot and is destroyed. All
 * changes of size go through Resize, which keeps a single tween, so a new stage cuts off the one
 * before. The lock is closed at the start of each stage that takes the bubble away, and only a
 * completed showing opens it.
 */
#include "games/shared/words/ReadingBubble.h"
#include "common/scene/Chance.h"
#include "engine/base/Approach.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/words/IWordSounds.h"

using namespace engine;

namespace shared {

void BubbleFont::Settings(SettingList& list) {
    list("font", font)("bold", bold);
}

void ReadingBubble::Settings(SettingList& list) {
    list("look", look)("face", face)("patternIcon", patternIcon)("fontSizes", fontSizes)("hideFx", hideFx);
    list("showTime", showTime)("hideTime", hideTime)("hideFxDelay", hideFxDelay)("flightTime", flightTime);
}

void ReadingBubble::Init(const ReadingBubbleInfo& shown, float scale, const Cell& home) {
    info = shown;
    cell = home;
    face->Show(info);
    // Sizes count from 1; a size of 0 or one beyond the list makes at() throw.
    face->text->style.fontSize = fontSizes.at(info.Size - 1);
    object->position = driftTarget = common::GetRandomPositionAround(cell.centre, cell.radius);
    object->scale = Vector::Both(scale);
    look->scale = {};
    SetLocked(true);
}

void ReadingBubble::SetFont(const BubbleFont& font) {
    face->text->style.font = font.font;
    face->text->style.bold = font.bold;
}

void ReadingBubble::SetPattern(const Sprite& pattern) {
    patternIcon->sprite = pattern;
}

bool ReadingBubble::Pressed(Touch& touch) {
    // Stored before the base class handles the press, because Judge reads it when the click
    // arrives.
    tappedOn = touch.tapsOn;
    return InputElement::Pressed(touch);
}

void ReadingBubble::Update() {
    if (Locked() || cell.driftSpeed <= 0) return;
    object->position = MoveTowards(object->position, driftTarget, cell.driftSpeed * FrameTime());
    if (object->position == driftTarget) driftTarget = common::GetRandomPositionAround(cell.centre, cell.radius);
}

Task<> ReadingBubble::ShowBubble(float delay) {
    const Tween showing = Resize(1, showTime, Ease::OutBack).After(delay).OnStart([this] {
        IWordSounds::Of(*this).PlayFx(IWordSounds::bubbleShow);
    });
    // If another Resize has stopped the showing, the bubble is already on its way out and must
    // stay locked.
    if (co_await showing) SetLocked(false);
}

Task<> ReadingBubble::RespawnBubble() {
    if (co_await Burst()) co_await ShowBubble(hideFxDelay);
}

Task<> ReadingBubble::PinBubble(Vector pinPoint) {
    SetLocked(true);
    ++object->Get<Group>().order; // it flies in front of the others
    Resize(0.9f, flightTime, Ease::InOutSine);
    // The pin point is in world units, while the jump works in those of the parent.
    co_await object->JumpTo(object->Parent()->ToLocal(pinPoint), 1, flightTime);
    IWordSounds::Of(*this).PlayFx(IWordSounds::bubblePin);
    // Not awaited, so PinBubble is done on landing and the platform can turn while the bubble
    // bursts.
    HideBubble();
}

Task<> ReadingBubble::HideBubble() {
    co_await Burst();
    object->Destroy();
}

Tween ReadingBubble::Burst() {
    SetLocked(true);
    object->Parent()->Add(hideFx, object->position);
    return Resize(0, hideTime, Ease::InBack);
}

Tween ReadingBubble::Resize(float scale, float seconds, Ease ease) {
    resizing.Stop();
    return resizing = look->ScaleTo(Vector::Both(scale), seconds, ease);
}

}
