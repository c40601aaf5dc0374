// The tractor: a drive down a road of three lanes, with stops at a farm, a wash, a fuel pump and a workshop.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace tractor {

std::vector<kit::Game> Games();

}
