// The burger chef: food falls over a row of plates, and the child sends a burger, a cake or a waffle to catch it.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace chef {

std::vector<kit::Game> Games();

}
