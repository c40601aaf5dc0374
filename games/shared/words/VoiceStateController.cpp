/*
 * Remembers what holds the voice and lets a new phrase in only by rank. ChangeState deals with the
 * type of voice and, for standard phrases, hints and unactivity, also with the kind within it. A
 * kind stays remembered when the voice goes to another type, until ResetStates clears everything.
 */
#include "games/shared/words/VoiceStateController.h"

namespace shared {

namespace {

bool MayFollow(VoiceType wanted, VoiceType now) {
    using enum VoiceType;
    switch (wanted) {
    case Standard: return true;
    case FinalPhrase: return now != Standard;
    case Hints: return now != Standard && now != FinalPhrase;
    case Unactivity:
    case Cheering: return now != Standard && now != FinalPhrase && now != Hints;
    case BubbleInfo: return now == None || now == BubbleInfo;
    default: return false;
    }
}

bool MayFollow(StandardVoiceType wanted, StandardVoiceType now) {
    using enum StandardVoiceType;
    if (wanted == None) return false;
    // Here the earlier value outranks the later: RegularTutorial may follow StartLevelSimple, but
    // not the other way round.
    if (wanted < OnEndLevel) return now == None || now >= wanted;
    return now != StartTutorial && now != StartFirstLevelOfStage && now != KeyClaimed && now <= wanted;
}

bool MayFollow(VoiceHintType wanted, VoiceHintType now) {
    // Here the later value wins, so Button may follow RegularMistake; unactivity below ranks the
    // other way.
    return wanted != VoiceHintType::None && now <= wanted;
}

bool MayFollow(UnactivityType wanted, UnactivityType now) {
    return wanted != UnactivityType::None && (now == UnactivityType::None || now >= wanted);
}

template <class Type> bool Change(Type& now, Type wanted, const std::function<void()>& onStateChange) {
    if (!MayFollow(wanted, now)) return false;
    // Called before the assignment, so that the callback still finds the old value in Current().
    if (onStateChange) onStateChange();
    now = wanted;
    return true;
}

}

bool VoiceStateController::ChangeState(const State& wanted, const std::function<void()>& onStateChange) {
    switch (wanted.voice) {
    case VoiceType::Standard:
        if (current.voice != VoiceType::Cheering) current.voice = wanted.voice;
        return Change(current.standard, wanted.standard, onStateChange);
    // Only the second step gets the callback, so a refused hint does not call it.
    case VoiceType::Hints: return Change(current.voice, wanted.voice, {}) && Change(current.hint, wanted.hint, onStateChange);
    case VoiceType::Unactivity:
        return Change(current.voice, wanted.voice, {}) && Change(current.unactivity, wanted.unactivity, onStateChange);
    case VoiceType::BubbleInfo: return Change(current.voice, wanted.voice, {});
    default: return Change(current.voice, wanted.voice, onStateChange);
    }
}

}
