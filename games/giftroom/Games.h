// The gift room: a child unboxes the game map's gift, collects fireflies in the hive, and feeds the mascot from the fridge.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace giftroom {

std::vector<kit::Game> Games();

}
