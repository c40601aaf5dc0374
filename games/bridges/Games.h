// The bridges game: the reading course from its first letter to its last word, with progress that lasts.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace bridges {

std::vector<kit::Game> Games();

}
