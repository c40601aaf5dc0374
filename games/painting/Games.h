// The colouring game: a child paints an animal part by part, and it comes alive.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace painting {

std::vector<kit::Game> Games();

}
