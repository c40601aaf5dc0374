// The island: once a day the child chooses a new building, and it is still there tomorrow.
#pragma once
#include "kit/Game.h"

namespace island {

std::vector<kit::Game> Games();

}
