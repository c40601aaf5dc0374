// The constellations: a child brings stars back into their order of size, count or sum, and so lights up the night.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace ordering {

std::vector<kit::Game> Games();

}
