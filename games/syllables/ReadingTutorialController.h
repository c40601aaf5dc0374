// Guides the child: introduces what is new when a slot lights up, prompts when nothing happens, and answers the question button.
#pragma once
#include "games/shared/words/Crossing.h"

namespace shared {
class TutorialVisualBase;
}

namespace syllables {

class ReadingAudioView;
class ReadingCourse;

class ReadingTutorialController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // On the guided first day the very first bubble is explained before it can be tapped.
    void Initialize(ReadingCourse& played, bool guidedDay);
    // For each level.
    void Reinitialize();
    void HintButtonAction();
    float CompletePartHintDelay() const { return onCompletePartHintDelay; }

private:
    using Slot = engine::Ref<shared::ReadingPlatformAnimated>;

    // Level numbers; both ends belong to it.
    struct Range {
        void Settings(engine::SettingList& list);
        bool Has(int levelIndex) const { return levelIndex + 1 >= first && levelIndex + 1 <= last; }

        int first = 0, last = 0;
    };

    engine::Task<> RunFirstLevelTutorial();
    engine::Task<> PlayTutorial(Slot slot, float delay);
    bool IsNewShape(const shared::ReadingBubbleInfo& wanted) const;
    engine::Task<> IntroduceLetter(Slot slot);
    engine::Task<> IntroduceShape(Slot slot);
    engine::Task<> IntroduceLevel(Slot slot);
    engine::Task<> IntroduceSoundButton(Slot slot);
    void IntroduceComplication();
    // Says whether there was a bubble to pulse, and the dice were for a spoken tip.
    bool PlayMistake();
    void PointAt(engine::Object& target);
    bool StillWaits(const Slot& slot) const { return slot && slot == crossing->GetActivePlatformAnimated(); }

    engine::Ref<shared::Crossing> crossing;
    engine::Ref<ReadingAudioView> audioView;
    float probabilityHint03 = 100; // percent: a pulse comes with a spoken tip
    float firstSlotDelay = 5, complicationSoundButtonHintDelay = 8, onCompletePartHintDelay = 1.5f, unactivityHintDelay = 10;
    Range hintButtonTips, hintButtonNames; // where the question button adds a tip, and where the bubble's name
    int introductionLevelIndex = 122;

    ReadingCourse* course = nullptr;
    bool isTutor = false, isFirstSlot = true, completePlayed = false;
    float timer = 0;
    int mistakeCount = 0;
    engine::Ref<shared::TutorialVisualBase> tapHint; // one that dims at a time
};

}
