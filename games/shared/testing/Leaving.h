// The test of leaving. Every game that uses the shared room gets it with its own tests: ./test NAME Leaving
#pragma once
#include "kit/Game.h"

namespace shared {

// Visits the game several times in one run: touches at random for a seeded while, sometimes pauses, and double-taps back until
// the game lets go. Expects no fault in the log, one way out, the app untouched, and that the next visit starts.
void ExpectLeavingEndsWell(const kit::Game& game, const std::string& language);

}
