// The game's running commentary: the names of stars, praise, a word at each level's start, and a reminder when nothing happens.
#pragma once
#include "games/ordering/sky/Constellation.h"
#include "games/shared/lessons/Phrase.h"

namespace ordering {

using shared::Phrase;

class SyntaxAudioView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    void Startup(Constellation& constellation);
    // After a short breath. As a rule it is dropped if something else is being said then; co_await goes on either way.
    engine::Task<> Say(Phrase phrase, shared::Busy busy = shared::Busy::Skip, float gap = 0.4f);
    // Its number, its dots or its sign; of a blank one, now and then, its colour. What can be counted
    // or read breaks off whatever is being said.
    void SayStar(const SyntaxStarInfo& star);
    void PlayUniversalStartPhrases(int levelNumber);
    void OnNextLevelStarted();
    void OnLastConstellationCompleted();

    bool reminds = false;

private:
    float startLevelProbability = 70, cheeringProbability = 40; // percent
    float unactivityDelay = 25;
    int countingFrom = 1; // the level from which the opening words are about counting
    float idleTime = 0;
};

}
