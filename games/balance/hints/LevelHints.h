// The help that a child gets on an ordinary level: praise, reminders, a hand, corrections, and an answer to the question button.
// The tutorial and the first level of an age change parts of it.
#pragma once
#include "common/ages/AgeCategory.h"
#include "games/balance/hints/StartPhrases.h"
#include "games/balance/level/Level.h"
#include "games/balance/rules/ErrorsChecker.h"

namespace balance {

class LevelHints : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Listens to this level for as long as that lives. The age is the one that its stage is meant for.
    void Follow(Level& played, common::AgeCategoryV2_0 stageAge);
    void SayStartPhrase(int stage) { Say(startPhrases.GetRandomStartPhrase(stage)); }
    // The rule by which bubbles of numbers count, when it is new.
    void SayTogether() { Say({"tutorial_together"}); }
    virtual void OnLevelFinished() { Say({"level_complete"}); }
    virtual void OnGameFinished() { Say({"win"}); }
    virtual void OnQuestionMarkClicked();

protected:
    using ErrorType = ErrorsChecker::ErrorType;

    virtual void OnLevelStarted() {}
    virtual void OnBubbleStartDragging(Bubble&) {}
    virtual void OnBubblePinned(Bubble& bubble, Slot& slot);
    virtual void OnPlatformBalanced();
    virtual void ProcessError(ErrorType error, Slot& slot);

    // Cuts off what is being said. co_await tells whether it was heard out.
    engine::Task<> Say(const Phrase& phrase);
    void PlayDragBubbleHint(const Level::Move& move, bool locksInput);
    void Highlight(engine::Ref<shared::TutorialVisualHighlight> visual);

    engine::Ref<Level> level;
    common::AgeCategoryV2_0 age{};

private:
    void OnPlayerNoInputTooLong();
    void PlayInstructions();
    engine::Task<> HighlightIncorrectPlatform();
    void SayContent(const Bubble& bubble);

    StartPhrases startPhrases;
    float cheeringChance = 0.5f, noInputPhraseChance = 0.7f, platformHighlightTime = 3;

    ErrorsChecker errorsChecker;
    std::optional<Level::Move> lastHinted;
    float patience = 1;
    engine::Ref<shared::TutorialVisualBase> lineVisual, draggingVisual;
    engine::Task<> highlighting;
};

}
