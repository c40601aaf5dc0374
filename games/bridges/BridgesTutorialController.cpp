/*
 * Decides when the hand and the voice help the child. Three things lead to a hint: a slot that
 * becomes active, a mistake that the course finds worth help, and a timer in Update. The first two
 * wait for silence and then look again at the active platform, since it may have changed
 * meanwhile. Words and hand both follow HasSoundButtons, so they speak of the same thing.
 */
#include "games/bridges/BridgesTutorialController.h"
#include "engine/scene/Settings.h"
#include "games/bridges/BridgesAudioView.h"
#include "games/bridges/BridgesCourse.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace bridges {

void BridgesTutorialController::Settings(SettingList& list) {
    list("crossing", crossing)("audioView", audioView)("tapHint", tapHint)("tapHintDelay", tapHintDelay);
}

// The course must outlive this component's use of it, as its address is kept. The flag is read
// here, before a finished level sets it.
void BridgesTutorialController::Initialize(BridgesCourse& played) {
    course = &played;
    isTutorial = !course->data.TutorialLevelCompleted;
    crossing->SlotActivated.Subscribe(*this, [this](ReadingPlatformAnimated& slot) { OnSlotActivated(slot); });
    crossing->WrongBubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo& wanted) { OnWrongBubbleClicked(wanted); });
    crossing->RightBubblePinned.Subscribe(*tapHint, &Hand::Hide);
}

void BridgesTutorialController::Update() {
    // The first completed part ends the tutorial, even though the saved flag changes only after
    // the whole level.
    if (crossing->IsPartCompleted()) {
        isTutorial = false;
        tapTimer = 0;
    }
    // The timer stands still during the tutorial and while no platform is active. By default it
    // takes 10 seconds of waiting in all to bring a hint.
    if (isTutorial || !crossing->GetActivePlatformAnimated() || (tapTimer += FrameTime()) < tapHintDelay) return;
    tapTimer = 0;
    ShowHint();
    // The hand comes each time, the words only when the voice allows another reminder.
    if (Voice::Of(*this).MayRemind("idle")) SayHint();
}

// It waits for the voice, and is left out for a slot that the child has filled meanwhile.
Task<> BridgesTutorialController::OnSlotActivated(Slot slot) {
    // Done before the wait, so it is recorded even if the child fills the slot during it.
    RecordComplication();
    co_await audioView->Silence();
    if (!slot || slot != crossing->GetActivePlatformAnimated()) co_return;
    const Complication complication = crossing->Level().complication;
    // At most one kind of help is given: the looping hint in the tutorial, else a single hint when
    // sound buttons are newly recorded, else the name of a new letter.
    if (isTutorial) StartHint(true);
    else if (complication == Complication::PlatformSoundButtons && course->RecordTutorial(complication, BubbleContent::None))
        StartHint();
    else if (std::ranges::count(course->generator.NewLetterList(), slot->BubbleInfo().GlyphName) > 0) {
        course->generator.ForgetNewLetters();
        audioView->SayName(slot->BubbleInfo());
    }
}

// The info is taken by value, because the coroutine goes on after the event that passed it has
// returned. Each mistake is counted before any wait, whether or not help follows.
Task<> BridgesTutorialController::OnWrongBubbleClicked(ReadingBubbleInfo wanted) {
    if (!course->CountMistake(wanted)) co_return;
    co_await audioView->Silence();
    if (crossing->GetActivePlatformAnimated()) StartHint();
}

// The child has met it; nothing is shown.
void BridgesTutorialController::RecordComplication() {
    for (const BubbleContent content : crossing->Level().ContentsTaught())
        course->RecordTutorial(crossing->Level().complication, content);
}

void BridgesTutorialController::StartHint(bool loop) {
    SayHint();
    ShowHint(loop);
}

void BridgesTutorialController::SayHint() {
    if (HasSoundButtons()) audioView->PlayPulseHint();
    else audioView->PlayTapHint();
}

// Callers make sure that a platform is active. The repeat is set anew each time, so the loop of
// the tutorial does not carry over to a later hint.
void BridgesTutorialController::ShowHint(bool loop) {
    tapHint->repeatAfter = loop ? std::optional(0.3f) : std::nullopt;
    if (HasSoundButtons()) tapHint->Tap(crossing->GetActivePlatformAnimated()->PinPoint());
    else tapHint->Tap(*crossing->GetRightBubble()->object);
}

bool BridgesTutorialController::HasSoundButtons() const {
    return crossing->Level().complication == Complication::PlatformSoundButtons;
}

}
