// Decides by rank whether one kind of phrase may take the voice from another. The game as it stands gets by with shared::Busy,
// and does not ask it. Its ranks are not those of the word games.
#pragma once
#include <functional>

namespace ordering {

// Each runs from the highest rank to the lowest. But cheering ranks with Unactivity, and a level's end with OnStartMinigame.
enum class SyntaxVoiceType { None, Standard, Hints, Unactivity, Cheering, StarInfo };
enum class SyntaxStandardVoiceType { None, StartTutorial, RegularTutorial, OnStartMinigame, OnStartLevel, OnEndLevel };
enum class SyntaxHintType { None, Button, Mistake };
enum class SyntaxUnactivityType { None, RegularUnactivity, TutorialUnactivity };

class SyntaxVoiceStateController {
public:
    // Of the three kinds only that of the voice's type is read.
    struct State {
        SyntaxVoiceType voice{};
        SyntaxStandardVoiceType standard{};
        SyntaxHintType hint{};
        SyntaxUnactivityType unactivity{};
    };

    // Says whether it is allowed; `onStateChange` is then called, except for StarInfo.
    bool ChangeState(const State& wanted, const std::function<void()>& onStateChange = {});
    void ResetStates() { current = {}; }

private:
    bool TryChange(const State& wanted);

    State current;
};

}
