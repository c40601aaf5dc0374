// Hide-and-seek, in two brands: a child picks a level in a book, and searches it with loupe, ear and light.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace seek {

std::vector<kit::Game> Games();

}
