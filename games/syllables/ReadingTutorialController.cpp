/*
 * Explains what is new to the child and reminds it when it idles. Initialize ties the controller
 * to the crossing's events: a slot that comes up starts PlayTutorial, which picks at most one
 * introduction, while Update measures idle time and gives reminders. Both hold back while the
 * voice is busy. The child goes on playing during a phrase, so an introduction checks that its
 * slot is still open before it points at anything. Shapes and complications already explained are
 * noted in the course's progress.
 */
#include "games/syllables/ReadingTutorialController.h"
#include "common/scene/Chance.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/sound/Voice.h"
#include "games/syllables/ReadingAudioView.h"
#include "games/syllables/ReadingCourse.h"

using namespace engine;
using namespace shared;

namespace syllables {

namespace {

std::string Tutorial(int number) {
    return "tutorial_bridges_tutorial_bridges_" + std::to_string(number);
}

std::string Tip(int number) {
    return "tips_bridges_tips_bridges_" + std::to_string(number);
}

// None for what needs no explaining.
ReadingAudioView::Ids Explanation(Complication complication, BubbleContent content) {
    if (complication == Complication::Patterns) return {Tutorial(10), Tutorial(11)};
    if (complication == Complication::DifferentFont) return {Tutorial(20)};
    // Sound buttons have no phrases here, as IntroduceSoundButton explains them and points at the
    // button.
    if (complication != Complication::AdditionalBubbles) return {};
    switch (content) {
    case BubbleContent::Letter: return {Tutorial(12), Tutorial(13)};
    case BubbleContent::Syllable: return {Tutorial(16), Tutorial(17)};
    case BubbleContent::Shape: return {Tutorial(18), Tutorial(19)};
    default: return {};
    }
}

void PulseUntilTapped(ReadingBubble& bubble) {
    TutorialController::Of(bubble).StartTutorialHintCommand(HintAnimationCommand{bubble.object->Find<TutorialVisualAnimation>()});
}

void Highlight(ReadingBubble& bubble, bool untilTapped) {
    const HintHighlightCommand command{bubble.object->FindBelow<TutorialVisualHighlight>(), untilTapped};
    TutorialController::Of(bubble).StartTutorialHintCommand(command);
}

}

void ReadingTutorialController::Range::Settings(SettingList& list) {
    list("first", first)("last", last);
}

void ReadingTutorialController::Settings(SettingList& list) {
    list("crossing", crossing)("audioView", audioView)("probabilityHint03", probabilityHint03)("firstSlotDelay", firstSlotDelay);
    list("complicationSoundButtonHintDelay", complicationSoundButtonHintDelay);
    list("onCompletePartHintDelay", onCompletePartHintDelay)("unactivityHintDelay", unactivityHintDelay);
    list("hintButtonTips", hintButtonTips)("hintButtonNames", hintButtonNames)("introductionLevelIndex", introductionLevelIndex);
}

void ReadingTutorialController::Initialize(ReadingCourse& played, bool guidedDay) {
    // Update does nothing until this is set. The course is only pointed to, so it must live as
    // long as the controller uses it.
    course = &played;
    isTutor = guidedDay;
    InputEventSystem::Of(*this).OnScreenTouch.Subscribe(*this, [this](Vector) { timer = 0; });
    // The count runs on from level to level, until Update clears it after a hint.
    crossing->WrongBubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo&) { ++mistakeCount; });
    crossing->BubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo&) {
        if (tapHint) tapHint->DestroyHint();
    });
    crossing->SlotActivated.Subscribe(*this, [this](ReadingPlatformAnimated& slot) {
        // True for one slot in the controller's life, not for one in each level.
        const bool first = std::exchange(isFirstSlot, false);
        if (first && isTutor) RunFirstLevelTutorial();
        PlayTutorial(slot, first ? firstSlotDelay : 0);
    });
}

void ReadingTutorialController::Reinitialize() {
    timer = 0;
    // ReadingManager calls this for each level, so the reminder to swipe comes at most once a
    // level, however many parts it has.
    completePlayed = false;
}

void ReadingTutorialController::Update() {
    if (!course || audioView->Busy()) return; // listening is not idling
    timer += FrameTime();
    const Slot slot = crossing->GetActivePlatformAnimated();
    // The guided day is left out, as ReadingManager has its own swipe phrase for it.
    if (timer >= onCompletePartHintDelay && crossing->IsPartCompleted() && !completePlayed && !isTutor) {
        audioView->Say({Tutorial(6), Tutorial(28)});
        completePlayed = true;
        timer = 0;
    } else if (timer >= complicationSoundButtonHintDelay &&
               crossing->Level().complication == Complication::PlatformSoundButtons) {
        // A pressed button needs no reminder. The timer is not restarted here, so the general hint
        // below is not tried either.
        if (!slot || slot->IsSoundButtonClicked) return;
        // The timer starts again even if MayRemind refuses, so the next try is a full delay away.
        if (Voice::Of(*this).MayRemind("button")) audioView->Say({Tip(3)});
        timer = 0;
    } else if ((timer >= unactivityHintDelay || mistakeCount >= 2) && PlayMistake()) {
        // Reached only if PlayMistake gave true. After a false both values stay, and a later
        // Update tries again.
        mistakeCount = 0;
        timer = 0;
    }
}

bool ReadingTutorialController::PlayMistake() {
    const Ref<ReadingBubble> bubble = crossing->GetRightBubble();
    if (!bubble) return false;
    // The bubble pulses whatever the draw below says. The result tells whether the draw succeeded,
    // even if MayRemind then keeps the tip back.
    PulseUntilTapped(*bubble);
    if (!common::QuorvaneRandom::CalcProbability(probabilityHint03)) return false;
    if (Voice::Of(*this).MayRemind("idle")) audioView->Say({"tips"});
    return true;
}

void ReadingTutorialController::HintButtonAction() {
    const Ref<ReadingBubble> bubble = crossing->GetRightBubble();
    // One pointing hint at a time: further presses do nothing while it is there.
    if (tapHint || !bubble) return;
    PointAt(*bubble->object);
    if (hintButtonTips.Has(course->progress->LastLevelIndex)) PlayMistake();
    if (hintButtonNames.Has(course->progress->LastLevelIndex)) audioView->PlayRightBubbleHint(bubble->BubbleInfo());
}

void ReadingTutorialController::PointAt(Object& target) {
    if (tapHint) tapHint->DestroyHint();
    tapHint = TutorialController::Of(*this).StartTutorialHintCommand(HintTapCommand{.tapObject = target});
}

Task<> ReadingTutorialController::RunFirstLevelTutorial() {
    const Ref<ReadingBubble> bubble = crossing->GetRightBubble();
    // Locked before the first wait, so that no tap takes the bubble until the tip is over, and
    // unlocked again before the hint invites a tap.
    bubble->IsTutorialLock = true;
    co_await audioView->Say({Tip(1)});
    co_await Seconds(0.3);
    if (!bubble) co_return;
    bubble->IsTutorialLock = false;
    PointAt(*bubble->object);
    audioView->Say({Tip(5)});
}

// It waits for the voice, and is left out for a slot that the child has filled meanwhile.
Task<> ReadingTutorialController::PlayTutorial(Slot slot, float delay) {
    co_await Seconds(delay);
    // A phrase that finds the voice busy is dropped, so an introduction begun too early would be
    // lost.
    co_await Until([this] { return !audioView->Busy(); });
    if (!StillWaits(slot)) co_return;
    const std::vector<std::string>& newLetters = course->generator.NewLetterList();
    if (std::ranges::count(newLetters, slot->BubbleInfo().GlyphName) > 0) IntroduceLetter(slot);
    else if (IsNewShape(slot->BubbleInfo())) IntroduceShape(slot);
    else if (course->progress->LastLevelIndex == introductionLevelIndex && !newLetters.empty()) IntroduceLevel(slot);
    else if (crossing->Level().complication == Complication::PlatformSoundButtons) IntroduceSoundButton(slot);
    else IntroduceComplication();
}

// Whether it is the first of the bubbles whose shape the child has not met.
bool ReadingTutorialController::IsNewShape(const ReadingBubbleInfo& wanted) const {
    for (const Ref<ReadingBubble>& bubble : crossing->bubbles->GetBubbles()) {
        const int shape = bubble->BubbleInfo().ShapeId;
        // A bubble without a shape ends the search. Otherwise the first unmet shape decides: with
        // shapes 3, 5 and 7 and only 3 met, a slot that wants 5 gives true, and one that wants 7
        // gives false.
        if (!shape) return false;
        if (std::ranges::count(course->progress->TutorialCompletedShapeIds, shape) == 0) return shape == wanted.ShapeId;
    }
    return false;
}

Task<> ReadingTutorialController::IntroduceLetter(Slot slot) {
    // Done before the wait, so that a slot coming up during the phrase does not introduce the
    // letter again.
    course->generator.ForgetNewLetters();
    PulseUntilTapped(*crossing->GetRightBubble());
    co_await audioView->Say({slot->BubbleInfo().AudioInfo.GlyphAudioClip});
    if (StillWaits(slot)) PointAt(*crossing->GetRightBubble()->object);
}

Task<> ReadingTutorialController::IntroduceShape(Slot slot) {
    // A copy, since the slot may be gone when the phrase ends, and the shape is noted as met even
    // then.
    const ReadingBubbleInfo wanted = slot->BubbleInfo();
    Highlight(*crossing->GetRightBubble(), true);
    co_await audioView->Say({wanted.AudioInfo.ShapeAudioClip});
    course->progress->TutorialCompletedShapeIds.push_back(wanted.ShapeId);
    if (!StillWaits(slot) || tapHint) co_return;
    tapHint =
        TutorialController::Of(*this).StartTutorialHintCommand(HintHighlightDarkCommand{crossing->GetRightBubble()->object});
}

Task<> ReadingTutorialController::IntroduceLevel(Slot slot) {
    // Reached only when the slot itself wants neither a new letter nor a new shape, though the
    // level has new letters.
    co_await audioView->Say({Tutorial(8)});
    if (!StillWaits(slot)) co_return;
    PointAt(*crossing->GetRightBubble()->object);
    audioView->Say({"build_(standard)_build_s_24"});
}

Task<> ReadingTutorialController::IntroduceSoundButton(Slot slot) {
    if (slot->IsSoundButtonClicked) co_return;
    co_await audioView->Say({Tutorial(22)});
    // The child may press the button during the phrase, so it is looked at a second time.
    if (!StillWaits(slot) || slot->IsSoundButtonClicked) co_return;
    PointAt(slot->SlotButton());
    audioView->Say({Tutorial(21)});
}

void ReadingTutorialController::IntroduceComplication() {
    const Complication complication = crossing->Level().complication;
    const BubbleContent content = crossing->Level().additionalContent;
    auto& shown = course->progress->ComplicationTutorialInfos;
    const auto phrases = Explanation(complication, content);
    const auto same = [&](const auto& info) {
        return info.ComplicationType == complication && info.BubbleContentType == content;
    };
    // Complication and content must both match to count as explained. What has no phrases is not
    // noted at all.
    if (phrases.empty() || std::ranges::any_of(shown, same)) return;

    for (const Ref<ReadingBubble>& bubble : crossing->bubbles->GetBubbles()) Highlight(*bubble, false);
    audioView->Say(phrases, 0.3f);
    // Noted for each kind of content the level teaches, so that a later level with just one of
    // them is not explained again.
    for (const BubbleContent kind : crossing->Level().ContentsTaught()) shown.push_back({complication, kind});
}

}
