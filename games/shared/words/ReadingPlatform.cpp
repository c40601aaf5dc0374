/*
 * Raises the blocks of a bridge out of the water and turns them from an open slot to a filled
 * front. Rising and turning change only body, so Back() and Front(), which read the object, hold
 * their values meanwhile. Created fits a block to its width, Initialize gives it a bubble, and
 * ActivateSlot and UpendPlatform follow at its owner's call.
 */
#include "games/shared/words/ReadingPlatform.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/words/IWordSounds.h"

using namespace engine;

namespace shared {

void ReadingPlatformBase::Settings(SettingList& list) {
    list("width", width)("body", body);
}

// The body drops and shrinks at once, before the delay, so that it stays unseen until its turn.
// With a delay of 0.1 it has its full size at 0.4 seconds and its height at 0.6.
void ReadingPlatformBase::Appear(float delay) {
    const Vector afloat = body->position;
    body->position.y -= 2.5f;
    body->scale = {};
    body->MoveTo(afloat, 0.5f, Ease::OutBack).After(delay);
    body->ScaleTo({1, 1}, 0.3f).After(delay);
}

void ReadingPlatformAnimated::Settings(SettingList& list) {
    ReadingPlatformBase::Settings(list);
    list("slotSide", slotSide)("frontSide", frontSide)("slotFace", slotFace)("frontFace", frontFace);
    list("shade", shade)("halo", halo)("slotButton", slotButton);
    list("frontColor", frontColor)("shapeScale", shapeScale)("fadeTime", fadeTime)("upendTime", upendTime);
}

// One template serves all sizes: its boxes are written for a block without width.
void ReadingPlatformAnimated::Created() {
    for (const Ref<SpriteRenderer>& picture : object->FindAllBelow<SpriteRenderer>(Search::All))
        if (picture->mode == SpriteMode::Sliced) picture->size.x += width;
    for (const Ref<ReadingFace>& face : {slotFace, frontFace}) {
        face->text->boxSize.x += width;
        face->shapeIcon->object->scale *= shapeScale;
    }
    frontSide->Get<SpriteRenderer>().color = frontColor;
}

void ReadingPlatformAnimated::Initialize(const ReadingBubbleInfo& wanted, bool soundButton) {
    info = wanted;
    frontFace->Show(info);
    if (!soundButton) slotFace->Show(info);
    slotButton->object->SetActive(soundButton);
    slotButton->interacted.Subscribe(*this, &ReadingPlatformAnimated::OnSlotButtonClicked);
}

void ReadingPlatformAnimated::ActivateSlot() {
    shade->FadeTo(0, fadeTime);
    halo->FadeTo(1, fadeTime);
    halo->object->ScaleTo({1.04f, 1.04f}, 0.6f, Ease::InOutSine).PingPong().Times(forEver);
}

void ReadingPlatformAnimated::OnSlotButtonClicked() {
    IsSoundButtonClicked = true;
    slotButton->object->PunchScale({0.2f, 0.2f}, 0.4f, 1);
    IWordSounds::Of(*this).SayName(info);
}

Task<> ReadingPlatformAnimated::UpendPlatform() {
    IWordSounds::Of(*this).PlayFx(IWordSounds::platformUpend);
    // Locked before the first wait, so that no tap is taken while the block folds.
    slotButton->SetLocked(true);
    // The sides change places at height zero, where neither shows. With an upendTime of 0.4 the
    // fold takes 0.16 seconds and the opening 0.24.
    co_await body->ScaleTo({1, 0}, upendTime * 0.4f, Ease::InSine);
    slotSide->Destroy();
    frontSide->SetActive(true);
    co_await body->ScaleTo({1, 1}, upendTime * 0.6f, Ease::OutBack);
}

}
