// The balance game: a child brings floating platforms level with bubbles, so that the mascot can cross a cave.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace balance {

std::vector<kit::Game> Games();

}
