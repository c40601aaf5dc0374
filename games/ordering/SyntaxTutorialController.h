// The teacher: shows the first move, introduces each kind of level, and helps after mistakes, in a pause and when asked.
// What belongs to which level is in its settings, and must fit the configuration. Levels count from 1.
#pragma once
#include "games/ordering/SyntaxAudioView.h"

namespace ordering {

NAMED_ENUM(MistakeTutorial, Sizes, Counts, Examples, Inequalities);

class SyntaxTutorialController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    void Initialize();
    void BeginLevel(int number);
    engine::Task<> PlayTutorial();
    // False if this level has none.
    bool PlayRegularTutorial();
    void HintButtonAction();

private:
    struct Introduction {
        void Settings(engine::SettingList& list);

        int level = 0;
        Phrase phrase;
        std::string thenToTheEnd; // with it the first star pulses and then the last; without, all that flow
    };
    struct Levels {
        void Settings(engine::SettingList& list);

        int first = 0, last = 0;
        MistakeTutorial mistakes{};
        std::string buttonHint;
    };

    engine::Task<> Introduce(Introduction introduction);
    engine::Ref<Star> ClearTheWayForLooseStar();
    void PlayIdleHint();
    void OnStarPinned(Star& star);
    void HelpWithOrder(const Star& wrong, bool bySize);
    void HelpWithExample(const Star& wrong, bool isInequality);
    void OnCompleteWithMistake();
    const Levels* PresentLevels() const;

    void ShowDrag(const Star& star, const Slot& slot, bool locksInput);
    void Pulse(engine::Ref<Star> star, bool untilTouched);
    void HighlightWithSlot(const Star& star);
    void HighlightSlotFor(const Star& star);

    engine::Ref<Constellation> constellation;
    engine::Ref<SyntaxAudioView> audio;
    std::vector<Introduction> introductions;
    std::vector<Levels> levels;
    float hintDelay = 10, cheeringProbability = 80, mistakePhrasesProbability = 80;

    int levelNumber = 0, mistakeCount = 0;
    float idleTime = 0;
    engine::Ref<Star> hinted;
    engine::Ref<shared::TutorialVisualBase> hand;
};

}
