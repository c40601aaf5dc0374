// The cats: they fly in and ask for colours, shapes, numbers or letters, and a child feeds them.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace cats {

std::vector<kit::Game> Games();

}
