/*
 * Grants or refuses a voice by comparing enum values, a smaller one being the higher rank.
 * ChangeState goes through TryChange, which tests the voice's type and then the kind within it.
 * What is granted stays in `current` until replaced or reset.
 */
#include "games/ordering/rules/SyntaxVoiceStateController.h"

namespace ordering {

namespace {

// Unless what is there outranks `rank`.
template <class Kind> bool Take(Kind& now, Kind wanted, Kind rank) {
    // Equal ranks may replace each other. While Hints (2) has the voice, Standard (1) passes and
    // Unactivity (3) does not.
    if (wanted == Kind::None || (now != Kind::None && now < rank)) return false;
    now = wanted;
    return true;
}

}

bool SyntaxVoiceStateController::ChangeState(const State& wanted, const std::function<void()>& onStateChange) {
    if (!TryChange(wanted)) return false;
    if (onStateChange && wanted.voice != SyntaxVoiceType::StarInfo) onStateChange();
    return true;
}

// The voice's type stays changed even if its kind is then refused.
bool SyntaxVoiceStateController::TryChange(const State& wanted) {
    using enum SyntaxVoiceType;
    using Kind = SyntaxStandardVoiceType;
    if (!Take(current.voice, wanted.voice, wanted.voice == Cheering ? Unactivity : wanted.voice)) return false;
    switch (wanted.voice) {
    case Standard:
        // OnEndLevel (5) is tested as 3, so it replaces OnStartLevel (4) but not RegularTutorial
        // (2).
        return Take(current.standard, wanted.standard,
                    wanted.standard == Kind::OnEndLevel ? Kind::OnStartMinigame : wanted.standard);
    case Hints: return Take(current.hint, wanted.hint, wanted.hint);
    case Unactivity: return Take(current.unactivity, wanted.unactivity, wanted.unactivity);
    default: return true;
    }
}

}
