// The digging game: a child digs a way through the sand, so that balls roll down to a hungry dragon.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace dig {

std::vector<kit::Game> Games();

}
