// What the reading game says, and when. What the child is to read is always heard, and breaks off all chatter. Other phrases are
// dropped if they find the voice busy.
#pragma once
#include "games/shared/words/IWordSounds.h"

namespace shared {
class Crossing;
}

namespace syllables {

class ReadingCourse;

class ReadingAudioView : public engine::Component, public shared::IWordSounds {
public:
    // Ids of phrases or of their families.
    using Ids = std::vector<std::string>;

    void Settings(engine::SettingList& list) override;
    void Startup(const ReadingCourse& played);

    // co_await always goes on, and says whether it was heard out.
    engine::Task<> Say(Ids ids, float gap = 0);
    // Also while something waits its turn.
    bool Busy() const { return Speaking() || !waiting.Done(); }

    void PlayFx(const std::string& id) override;
    void SayName(const shared::ReadingBubbleInfo& info) override;
    // Reads a closed part aloud, if it makes a glyph or a word.
    engine::Task<> SayPhrase(const std::string& phrase);
    void PlayRightBubbleHint(const shared::ReadingBubbleInfo& info);
    void PlayStartPhrases();
    void PlaySwipeTutorial();
    void PlayFinishTutorialPhrase();
    void PlayWinPhrase();

private:
    // For the level of this number, and now and then for those after it.
    struct StartLevelVoiceInfo {
        void Settings(engine::SettingList& list);

        int LevelIndex = 0;
        Ids Sequence;
    };

    bool Speaking() const { return !speech.Done(); }
    engine::Task<> Speak(Ids ids, float gap);
    // Only the lessons before it are heard out.
    engine::Task<> Teach(Ids ids, float gap = 0);
    engine::Task<> SpeakAfter(engine::Task<> lessonBefore, Ids ids, float gap);
    engine::Task<> Interrupt(Ids ids, float gap = 0);
    // After what is being said, if that is soon. The newest takes the place of one that waits.
    void SayNext(Ids ids, float delay = 0);
    engine::Task<> SayWhenFree(Ids ids, float delay);
    void OnWrongBubbleClicked(const shared::ReadingBubbleInfo& wanted);
    void OnRightBubblePinned();

    engine::Ref<shared::Crossing> crossing;
    std::vector<StartLevelVoiceInfo> startLevelVoiceInfos; // in rising order
    std::vector<int> anotherVoiceLevelIndices;             // they open a glyph with other words
    float cheeringProbability = 30;

    const ReadingCourse* course = nullptr;
    engine::Task<> speech, lesson, waiting;
    int lessonsLeft = 0;
};

}
