// The shape puzzle: the child taps shapes that hang on ropes into the outlines of a house, and a village grows on the map.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace shapes {

std::vector<kit::Game> Games();

}
