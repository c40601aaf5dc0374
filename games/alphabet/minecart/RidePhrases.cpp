/*
 * Picks voice lines for a ride and drops those less important than the one being spoken. Play
 * numbers the phrases of a kind in turn and passes them through PlayPhrase to Say, which decides.
 * Slopes and crystals share one time before which crystals go unmentioned.
 */
#include "games/alphabet/minecart/RidePhrases.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "games/alphabet/content/GameConfig.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using shared::Voice;

namespace alphabet {

static const std::string prefix = "reading_wagon_";

RidePhrases::RidePhrases(const Owner& speaker) : speaker(speaker) {
    for (const auto& [priority, id] : ParseDictionary(speaker.GetScope().resources.Text("voiceover_priority").value()))
        priorities[id] = ParseInt(priority).value_or(0);
}

void RidePhrases::Play(const std::string& kind) {
    const int count =
        int(std::ranges::count_if(priorities, [&](const auto& one) { return one.first.starts_with(prefix + kind); }));
    // The random start is kept only at the first call for a kind. With 3 phrases, a turn of 2
    // gives number 3 and the next gives 1; a kind needs at least one listed phrase.
    int& turn = turns.try_emplace(kind, RandomInteger(0, count)).first->second;
    PlayPhrase(kind + "_" + std::to_string(turn++ % count + 1));
}

void RidePhrases::PlaySlope(const std::string& kind) {
    noCrystalsUntil = speaker.GetClock().time + 2;
    Play(kind);
}

void RidePhrases::PlayCrystal() {
    if (speaker.GetClock().time < noCrystalsUntil) return;
    noCrystalsUntil = speaker.GetClock().time + 3;
    Play("crystal");
}

void RidePhrases::PlayPhrase(const std::string& name) {
    Say("minecart/" + prefix + name, priorities.at(prefix + name));
}

void RidePhrases::Say(const std::string& line, int priority) {
    // An equal priority interrupts; the stored one counts only while the voice speaks.
    if (Voice::Of(speaker).Speaking() && priority < currentPriority) return;
    currentPriority = priority;
    Voice::Of(speaker).Say(line);
}

}
