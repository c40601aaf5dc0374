/*
 * Takes a level's time from two clock readings, and banks it as whole seconds when the level ends.
 */
#include "games/shared/report/PlayTime.h"
#include "engine/scene/Settings.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;

namespace shared {

void PlayTime::Settings(SettingList& list) {
    list("realTime", realTime)("rounds", rounds)("lasts", lasts);
    list.Operation("BeginLevel", [this] { BeginLevel(); });
    list.Operation("EndLevel", [this] { EndLevel(); });
    list.Operation("HoldLevel", [this] { HoldLevel(); });
}

void PlayTime::BeginLevel() {
    EndLevel();
    began = Now();
}

void PlayTime::EndLevel() {
    // Must come before the reset, which makes Level() 0; a second call therefore adds nothing.
    Banked() += Level();
    began = held = std::nullopt;
}

void PlayTime::HoldLevel() {
    // The first hold counts; later ones do not move it.
    if (!held) held = Now();
}

std::int64_t PlayTime::Level() const {
    const double seconds = began ? held.value_or(Now()) - *began : 0;
    // 2.6 seconds give 3 if rounded, else 2.
    return std::int64_t(rounds ? std::nearbyint(seconds) : seconds);
}

double PlayTime::Now() const {
    return realTime ? GetClock().realTime : GetClock().time;
}

std::int64_t& PlayTime::Banked() {
    return lasts ? Lasting<std::int64_t>(*this, "PlayTime") : banked;
}

}
