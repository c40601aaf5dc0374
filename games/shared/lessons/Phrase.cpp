/*
 * Turns a number into a clip id and speaks a list of clips as one phrase, by queueing them on the
 * speaker's voice with silent clips between.
 */
#include "games/shared/lessons/Phrase.h"

using namespace engine;

namespace shared {

std::string NumberPhrase(int number) {
    constexpr int largest = 30;
    if (std::abs(number) > largest) return "";
    return number == 0 ? "numbers_0_zero" : "numbers_numbers_" + std::to_string(std::abs(number));
}

static AudioClip Silence(float seconds) {
    constexpr int framesPerSecond = 8000;
    // The samples are all zero: a gap of 0.5 s is 4000 of them.
    return AudioClip::FromSamples("gap", std::vector<float>(std::size_t(seconds * framesPerSecond)), framesPerSecond);
}

Task<> SayPhrase(const Owner& speaker, const Phrase& phrase, float gap, Busy busy) {
    Voice& voice = Voice::Of(speaker);
    if (phrase.empty() || (busy == Busy::Skip && voice.Speaking())) return {};
    // Only the first clip obeys the caller's choice; the rest queue behind it, or they would skip
    // or cut off their own phrase.
    Task<> last = voice.Say(phrase.front(), busy);
    for (const std::string& clip : std::span(phrase).subspan(1)) {
        voice.Say(Silence(gap), Busy::Queue);
        last = voice.Say(clip, Busy::Queue);
    }
    return last;
}

}
