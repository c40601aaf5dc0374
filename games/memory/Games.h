// The pairs game: covered cells hide pairs of animals, and the child lifts two covers at a time.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace memory {

std::vector<kit::Game> Games();

}
