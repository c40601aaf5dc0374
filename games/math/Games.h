// The math pack: numbers in order, counting and adding; each alone, or all together on a map of planets.
#pragma once
#include "kit/Game.h"

namespace math {

std::vector<kit::Game> Games();

}
