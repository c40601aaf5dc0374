/*
 * Guides the child through a level with hands, pulses, highlights and spoken phrases. BeginLevel
 * sets the level number and clears the counters, and the introductions and ranges of levels are
 * looked up by that number, so it has to come before the tutorials and the hint button. From then
 * on two things drive the help: OnStarPinned counts wrong drops and answers them with stronger and
 * stronger hints, and Update counts idle time until a drag is shown. Initialize connects the star
 * events, without which no mistake is counted.
 */
#include "games/ordering/SyntaxTutorialController.h"
#include "common/scene/Chance.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;
using common::QuorvaneRandom::CalcProbability;

namespace ordering {

namespace {

std::string Lesson(int number) {
    return "tutorial_syntax_tutorial_syntax_" + std::to_string(number);
}

Phrase AskForAnother(bool greater) {
    const auto clip = [](int number) { return "instructions_instructions_s_" + std::to_string(number); };
    return CalcProbability(50) ? Phrase{clip(3), clip(greater ? 5 : 4)} : Phrase{clip(2), clip(greater ? 15 : 16)};
}

}

void SyntaxTutorialController::Introduction::Settings(SettingList& list) {
    list("level", level)("phrase", phrase)("thenToTheEnd", thenToTheEnd);
}

void SyntaxTutorialController::Levels::Settings(SettingList& list) {
    list("first", first)("last", last)("mistakes", mistakes)("buttonHint", buttonHint);
}

void SyntaxTutorialController::Settings(SettingList& list) {
    list("constellation", constellation)("audio", audio)("introductions", introductions)("levels", levels);
    list("hintDelay", hintDelay)("cheeringProbability", cheeringProbability)("mistakePhrasesProbability",
                                                                             mistakePhrasesProbability);
}

void SyntaxTutorialController::Initialize() {
    InputEventSystem::Of(*this).OnScreenTouch.Subscribe(*this, [this](Vector) { idleTime = 0; });
    constellation->StarPinned.Subscribe(*this, &SyntaxTutorialController::OnStarPinned);
    constellation->CompleteWithMistake.Subscribe(*this, &SyntaxTutorialController::OnCompleteWithMistake);
}

void SyntaxTutorialController::BeginLevel(int number) {
    EndWaitingTasks();
    levelNumber = number;
    mistakeCount = 0;
    idleTime = 0;
}

// Both ends of a range count, so first 3 and last 5 cover levels 3, 4 and 5. Where ranges overlap
// the earlier entry wins. Null means that the level has no entry, which each caller checks.
const SyntaxTutorialController::Levels* SyntaxTutorialController::PresentLevels() const {
    const auto found =
        std::ranges::find_if(levels, [&](const Levels& one) { return one.first <= levelNumber && levelNumber <= one.last; });
    return found == levels.end() ? nullptr : &*found;
}

void SyntaxTutorialController::ShowDrag(const Star& star, const Slot& slot, bool locksInput) {
    if (hand) hand->DestroyHint();
    hand = TutorialController::Of(*this).StartTutorialHintCommand(
        HintDraggingCommand{.from = star.object, .to = slot.object, .dontLockInput = !locksInput});
}

void SyntaxTutorialController::Pulse(Ref<Star> star, bool untilTouched) {
    if (star) TutorialController::Of(*this).StartTutorialHintCommand(HintAnimationCommand{star->pulsation, untilTouched});
}

void SyntaxTutorialController::HighlightSlotFor(const Star& star) {
    if (const Ref<Slot> slot = constellation->FreeSlotFor(star))
        TutorialController::Of(*this).StartTutorialHintCommand(HintHighlightCommand{slot->highlight, false});
}

void SyntaxTutorialController::HighlightWithSlot(const Star& star) {
    TutorialController::Of(*this).StartTutorialHintCommand(HintHighlightCommand{star.highlight, false});
    HighlightSlotFor(star);
}

// Whatever sits in its slot is sent out.
Ref<Star> SyntaxTutorialController::ClearTheWayForLooseStar() {
    const Ref<Star> star = constellation->LooseStar();
    if (!star) return nullptr;
    // Slots are matched by FitsSlotOf and not by identity, so with interchangeable stars each slot
    // the loose one would fit is emptied.
    for (const Ref<Slot>& slot : constellation->slots)
        if (slot->star && star->info.FitsSlotOf(slot->info)) slot->star->Unpin();
    return star;
}

Task<> SyntaxTutorialController::PlayTutorial() {
    co_await audio->Say({Lesson(24)}, Busy::Wait);
    co_await Until([this] { return bool(constellation->LooseStar()); });

    const Ref<Star> first = ClearTheWayForLooseStar();
    ShowDrag(*first, *constellation->FreeSlotFor(*first), false);
    // Not awaited: the child may drag while the phrase is still playing.
    audio->Say({Lesson(1)}, Busy::Wait);
    // Any slot ends the wait, a wrong one too. If that is the second star's place,
    // ClearTheWayForLooseStar empties it again below.
    co_await Until([first] { return !first || first->slot; });
    co_await audio->Say({"encouraging_(standard)_encouraging_s_2"}, Busy::Wait);

    const Ref<Star> second = ClearTheWayForLooseStar();
    if (!second) co_return;
    Pulse(second, true);
    HighlightSlotFor(*second);
    co_await Until([second] { return !second || second->slot; });
    audio->Say({Lesson(2), Lesson(3)}, Busy::Wait);
}

bool SyntaxTutorialController::PlayRegularTutorial() {
    const auto found = std::ranges::find(introductions, levelNumber, &Introduction::level);
    if (found != introductions.end()) Introduce(*found);
    return found != introductions.end();
}

// The introduction is passed by value and the stars are copied, because both are used after a
// wait, when the originals may have changed. A star can be gone by then, hence the check of the
// first before it pulses.
Task<> SyntaxTutorialController::Introduce(Introduction introduction) {
    const std::vector<Ref<Star>> stars = constellation->stars;
    if (introduction.thenToTheEnd.empty())
        for (const Ref<Star>& star : stars)
            if (star->info.IsFlowing) Pulse(star, false);
    co_await audio->Say(introduction.phrase, Busy::Queue); // the first level's last words may still be under way
    if (introduction.thenToTheEnd.empty() || !stars.front()) co_return;
    Pulse(stars.front(), false);
    co_await audio->Say({introduction.thenToTheEnd}, Busy::Wait);
    Pulse(stars.back(), false);
}

void SyntaxTutorialController::Update() {
    idleTime = constellation->IsStarHeld() ? 0 : idleTime + FrameTime();
    if (idleTime < hintDelay) return;
    idleTime = 0;
    PlayIdleHint();
}

// Remembers the star it showed, so that OnStarPinned can cheer when the child then places it.
// Without a free slot no hand is shown, but the spoken tip may still come.
void SyntaxTutorialController::PlayIdleHint() {
    const Ref<Star> star = constellation->LooseStar();
    if (!star) return;
    if (const Ref<Slot> slot = constellation->FreeSlotFor(*star)) {
        ShowDrag(*star, *slot, true);
        hinted = star;
    }
    if (Voice::Of(*this).MayRemind("idle")) audio->Say({"tip"});
}

void SyntaxTutorialController::OnStarPinned(Star& star) {
    if (hand) hand->DestroyHint();
    const bool wasHinted = hinted == Ref(star);
    // Cleared by a wrong drop too, so only the first drop of the star after the hint can be
    // cheered.
    if (wasHinted) hinted = nullptr;
    if (star.IsInRightSlot()) {
        if (wasHinted && CalcProbability(cheeringProbability)) audio->Say({"cheering"});
        return;
    }
    ++mistakeCount;
    const Levels* present = PresentLevels();
    // The first mistake in a level gets no help. The count covers all slots together and is reset
    // only by BeginLevel.
    if (!present || mistakeCount < 2) return;
    using enum MistakeTutorial;
    if (present->mistakes == Sizes || present->mistakes == Counts) HelpWithOrder(star, present->mistakes == Sizes);
    else HelpWithExample(star, present->mistakes == Inequalities);
}

// Help grows with the count. In an inner slot the second mistake gets a phrase, later ones a
// highlight and words about the right star. In an end slot the second highlights, the third
// pulses, and from the fourth on the drag is shown.
void SyntaxTutorialController::HelpWithOrder(const Star& wrong, bool bySize) {
    const Ref<Star> right = constellation->RightStarFor(*wrong.slot);
    if (!right) return;
    const bool isFirst = wrong.slot == constellation->slots.front(), isLast = wrong.slot == constellation->slots.back();
    if (!isFirst && !isLast) {
        // With 3 dropped where 5 belongs, 3 < 5 asks for a greater star.
        if (mistakeCount == 2) return void(audio->Say(AskForAnother(wrong.info.Amount() < right->info.Amount()), Busy::Wait));
        HighlightWithSlot(*right);
        audio->SayStar(right->info);
    } else if (mistakeCount == 2) {
        HighlightWithSlot(*right);
    } else if (mistakeCount == 3) {
        Pulse(right, true);
        if (CalcProbability(mistakePhrasesProbability))
            audio->Say({bySize ? Lesson(isFirst ? 20 : 21) : Lesson(isFirst ? 22 : 23)}, Busy::Wait);
    } else {
        ShowDrag(*right, *wrong.slot, false);
    }
}

// Examples get a phrase on the second and third mistake. Inequalities stay silent until the
// fourth, when both kinds show the right star.
void SyntaxTutorialController::HelpWithExample(const Star& wrong, bool isInequality) {
    if (mistakeCount >= 4) {
        Pulse(constellation->RightStarFor(*wrong.slot), true);
        audio->Say({"example_tip"}, Busy::Wait);
    } else if (!isInequality) {
        audio->Say({mistakeCount == 2 ? "example_mistake" : Lesson(18)}, Busy::Wait);
    }
}

// Rows in plain order have had their word at the drop.
void SyntaxTutorialController::OnCompleteWithMistake() {
    const Levels* present = PresentLevels();
    // Relies on the order of MistakeTutorial: Sizes and Counts come first, and a kind added before
    // Counts would fall silent here. A level without an entry counts as not in plain order.
    const bool inPlainOrder = present && present->mistakes <= MistakeTutorial::Counts;
    if (!inPlainOrder && CalcProbability(50)) audio->Say({"flowing_away"});
}

void SyntaxTutorialController::HintButtonAction() {
    const Ref<Slot> slot = constellation->FreeSlot();
    const Ref<Star> star = slot ? constellation->RightStarFor(*slot) : nullptr;
    const Levels* present = PresentLevels();
    if (!star || !present) return;
    HighlightWithSlot(*star);
    if (CalcProbability(50)) audio->SayStar(star->info);
    else audio->Say({present->buttonHint});
}

}
