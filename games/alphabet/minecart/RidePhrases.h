// What the mascot calls out on a ride. Unlike elsewhere, a phrase does not interrupt one of higher priority.
#pragma once
#include "engine/flow/Owner.h"
#include <map>
#include <string>

namespace alphabet {

class RidePhrases {
public:
    // Reads the resource "voiceover_priority", which also says how many phrases each kind has.
    explicit RidePhrases(const engine::Owner& speaker);

    // The next of a kind, in turn from a random one: "start", "mistake", …
    void Play(const std::string& kind);
    // "straight", "up" or "down"; crystals are not remarked on just after it.
    void PlaySlope(const std::string& kind);
    void PlayCrystal();
    // "tutor_1"
    void PlayPhrase(const std::string& name);
    // Any line of the voice.
    void Say(const std::string& line, int priority);

private:
    const engine::Owner& speaker;
    std::map<std::string, int> priorities, turns;
    int currentPriority = 0;
    double noCrystalsUntil = 0;
};

}
