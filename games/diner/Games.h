// The restaurant: seat the penguins, bring them what they ask for, and spend their coins on new dishes.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace diner {

std::vector<kit::Game> Games();

}
