// A partner's building map: each building is earned with one level of the block game.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace velmira {

std::vector<kit::Game> Games();

}
