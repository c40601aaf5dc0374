// The maze: a child steers a diver through a reef, to free a caged fish.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace maze {

std::vector<kit::Game> Games();

}
