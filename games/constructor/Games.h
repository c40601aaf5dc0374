// The firefly constructor: fireflies light pictures, and mix their colours.
#pragma once
#include "kit/Game.h"

namespace constructor {

std::vector<kit::Game> Games();

}
