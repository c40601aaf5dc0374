// The path game: lay a wire from outlet to outlet inside a town's broken devices, between comics.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace tindrels {

std::vector<kit::Game> Games();

}
