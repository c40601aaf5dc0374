// The block game: the child fills gaps and builds ramps, so that the hero can walk to a treat.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace blocks {

std::vector<kit::Game> Games();

}
