// The narrator, and the music. It lies in the root scene, so what it has said holds for the whole visit.
#pragma once
#include "engine/scene/Object.h"

namespace cats {

class CatsAudioView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Starts music and ambience, and fetches what every level needs.
    void Startup(bool withTutorial);

    // Only as the first words of a visit.
    void PlayStartPhrases();
    void PlayTutorPhrases(int index);
    void PlayMistakePhrases() { SayOneOf(mistakePhrases); }
    void PlayInactivityPhrases();
    // Now and then; never in a visit that began with the tutorial.
    void PlayCheeringPhrases();
    void PlayWinPhrases() { SayOneOf(winPhrases); }

private:
    using Ids = std::vector<std::string>;
    void SayOneOf(const Ids& phrases);

    Ids startPhrases, tutorPhrases, mistakePhrases, inactivityPhrases, cheeringPhrases, winPhrases, effects;
    bool isTutorial = false, playedStartPhrase = false;
};

// Every effect of the game is a remote one.
void PlayEffect(const engine::Owner& owner, const std::string& id, bool loop = false);
// Without an id, all of them.
void StopEffect(const engine::Owner& owner, const std::string& id = "");

}
