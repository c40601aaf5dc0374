// Free play with kittens and toys, in a park or on a beach.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace sandbox {

std::vector<kit::Game> Games();

}
