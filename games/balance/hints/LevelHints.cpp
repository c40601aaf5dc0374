#include "games/balance/hints/LevelHints.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/balance/level/Looks.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/sound/Voice.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace shared;
using common::AgeCategoryV2_0;
using kit::GameUtils::Chance;

namespace balance {

void LevelHints::Settings(SettingList& list) {
    list("startPhrases", startPhrases)("platformHighlightTime", platformHighlightTime);
    list("cheeringChance", cheeringChance)("noInputPhraseChance", noInputPhraseChance);
}

void LevelHints::Follow(Level& played, AgeCategoryV2_0 stageAge) {
    level = played;
    age = stageAge;
    played.BubbleStartDragging.Subscribe(*this, &LevelHints::OnBubbleStartDragging);
    played.BubblePinned.Subscribe(*this, &LevelHints::OnBubblePinned);
    played.BubbleUnpinned.Subscribe(*this, [this] { lastHinted.reset(); });
    played.PlatformBalanced.Subscribe(*this, &LevelHints::OnPlatformBalanced);
    played.PlayerNoInputTooLong.Subscribe(*this, &LevelHints::OnPlayerNoInputTooLong);
    played.PlayerNoActionsTooLong.Subscribe(*this, [this] {
        if (Voice::Of(*this).MayRemind("idle")) Say({"no_actions"});
    });
    played.AllPlatformsBalanced.Subscribe(*this, [this] {
        if (draggingVisual) draggingVisual->DestroyHint();
    });
    played.patience = patience;
    OnLevelStarted();
}

Task<> LevelHints::Say(const Phrase& phrase) {
    constexpr float delayBetweenClips = 0.2f;
    return SayPhrase(*this, phrase, delayBetweenClips, Busy::Cut);
}

void LevelHints::SayContent(const Bubble& bubble) {
    Voice::Of(*this).Stop();
    SayName(*this, bubble.content);
}

void LevelHints::PlayInstructions() {
    switch (age) {
    case AgeCategoryV2_0::None: return Voice::Of(*this).Stop();
    case AgeCategoryV2_0::Age_0_3: Say({"instructions_instructions_s_24"}); break;
    case AgeCategoryV2_0::Age_3_4: Say({"instructions_instructions_s_42"}); break;
    case AgeCategoryV2_0::Age_4_5:
        if (level->info.Kind == LevelKind::Numbers) SayTogether();
        else Say({"tutorial_platforms_tutorial_platforms_10"});
        break;
    default: Say({"tutorial_platforms_tutorial_platforms_12"});
    }
}

void LevelHints::PlayDragBubbleHint(const Level::Move& move, bool locksInput) {
    if (draggingVisual || !move.bubble || !move.slot) return;
    level->bubbles->SetBubbleUppermost(*move.bubble);
    draggingVisual = TutorialController::Of(*this).StartTutorialHintCommand(
        HintDraggingCommand{.from = move.bubble->object,
                            .to = move.slot->object,
                            .dontLockInput = !locksInput,
                            .changeToObjSorting = !move.slot->PinnedBubble});
}

void LevelHints::Highlight(Ref<TutorialVisualHighlight> visual) {
    TutorialController::Of(*this).StartTutorialHintCommand(HintHighlightCommand{visual});
}

// This praise comes often, and breaks off neither help nor other praise.
void LevelHints::OnPlatformBalanced() {
    if (!level->IsAllPlatformsOnZero() && Chance(cheeringChance)) Voice::Of(*this).Say("cheering", Busy::Skip);
}

void LevelHints::OnPlayerNoInputTooLong() {
    const std::optional<Level::Move> move = level->SuitableMove();
    if (!move) return;
    if (lastHinted) level->patience = patience = std::min(patience * 1.5f, 3.f); // the last hand was not wanted
    level->SetInactivityCheck(true);
    lastHinted = move;
    if (Chance(noInputPhraseChance) && Voice::Of(*this).MayRemind("idle")) Say({"no_input"});
    PlayDragBubbleHint(*move, true);
}

void LevelHints::OnBubblePinned(Bubble& bubble, Slot& slot) {
    const Platform& platform = *slot.OwnerPlatform;
    const bool correct = platform.Wants(bubble.content, slot);
    const ErrorType error = errorsChecker.CheckPinActionAndGetError(correct, platform.info.Sorts(), level->info.SlotsCount());
    const bool asHinted = std::exchange(lastHinted, std::nullopt) == Level::Move{bubble, slot};
    if (asHinted) level->patience = patience = 1;
    if (level->IsAllPlatformsOnZero()) return;
    if (error != ErrorType::None) ProcessError(error, slot);
    else if (asHinted) Say({"cheering"});
}

void LevelHints::ProcessError(ErrorType error, Slot& slot) {
    if (error == ErrorType::ToManyActions) {
        if (highlighting.Done()) highlighting = HighlightIncorrectPlatform();
        PlayInstructions();
    } else if (error == ErrorType::WrongPinRepeatedly) {
        const Ref<Bubble> bubble = level->SuitableBubbleFor(slot);
        if (!bubble) return LogError("Funny Math: try to play wrong repeatedly error hint, but bubble is null!");
        PlayDragBubbleHint({bubble, slot}, true);
        SayContent(*bubble);
    } else {
        const std::optional<int> wanted = slot.OwnerPlatform->Asked().Value;
        const std::string number = wanted ? NumberPhrase(*wanted) : "";
        Say(number.empty() ? Phrase{"sorter_error"} : Phrase{"instructions_instructions_s_1", number});
    }
}

// With the bubbles that belong on it.
Task<> LevelHints::HighlightIncorrectPlatform() {
    std::vector<Ref<Platform>> incorrect = level->platforms;
    std::erase_if(incorrect, [](const Ref<Platform>& one) { return one->IsFilledCorrect(); });
    if (incorrect.empty()) co_return;
    const Ref<Platform> platform = Random(incorrect);

    Objects taken;
    BubblesController::Bubbles lit;
    for (const Ref<Bubble>& bubble : level->bubbles->All()) {
        if (!platform->info.Wants(bubble->content, taken)) continue;
        if (!platform->info.Sorts()) taken.push_back(bubble->content);
        lit.push_back(bubble);
        Highlight(bubble->highlight);
    }
    platform->SetHighlighted(true);
    co_await Seconds(platformHighlightTime);
    if (!platform) co_return;
    platform->SetHighlighted(false);
    for (const Ref<Bubble>& bubble : lit) bubble->highlight->DestroyHint();
}

void LevelHints::OnQuestionMarkClicked() {
    if (!level || level->IsAllPlatformsOnZero()) return;
    level->SetInactivityCheck(true);
    lastHinted.reset();
    const std::optional<Level::Move> move = level->SuitableMove();
    if (!move || Chance(0.5f)) return PlayInstructions();
    if (lineVisual) return;
    level->bubbles->SetBubbleUppermost(*move->bubble);
    lineVisual =
        TutorialController::Of(*this).StartTutorialHintCommand(HintLineCommand{move->bubble->object, move->slot->object});
    SayContent(*move->bubble);
}

}
