// The music game: monsters peek out of their holes, and each that the child catches sings its part of one song.
#pragma once
#include "kit/Game.h"

namespace music {

std::vector<kit::Game> Games();

}
