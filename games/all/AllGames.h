// The games of all folders in games/. The list is generated: a new game needs no line here.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace games {

std::vector<kit::Game> All();

}
