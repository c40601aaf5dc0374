// The game map: the mascot sails from island to island, each a game, and finds a gift behind the last.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace gamemap {

std::vector<kit::Game> Games();

}
