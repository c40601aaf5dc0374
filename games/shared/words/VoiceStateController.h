// Decides by rank whether one kind of phrase may take the voice from another.
// Only its test uses it today: the word games have simpler rules.
#pragma once
#include <functional>

namespace shared {

enum class VoiceType { None, Standard, Hints, Unactivity, FinalPhrase, Cheering, BubbleInfo };
enum class StandardVoiceType {
    None,
    StartTutorial,
    StartFirstLevelOfStage,
    RegularTutorial,
    ComplicationTutorial,
    StartLevelSimple,
    KeyClaimed,
    OnEndLevel,
    OnEndMinigame
};
enum class VoiceHintType { None, RegularMistake, TutorialMistake, Button };
enum class UnactivityType { None, RegularUnactivity, TutorialUnactivity };

class VoiceStateController {
public:
    // Of the three kinds only that of the voice's type is read.
    struct State {
        VoiceType voice{};
        StandardVoiceType standard{};
        VoiceHintType hint{};
        UnactivityType unactivity{};
    };

    // Says whether it is allowed; `onStateChange` is then called first, except for BubbleInfo.
    bool ChangeState(const State& wanted, const std::function<void()>& onStateChange = {});
    void ResetStates() { current = {}; }
    const State& Current() const { return current; }

private:
    State current;
};

}
