// The animal puzzle: a picture is cut into reels, and the child turns them until all show the same animal.
#pragma once
#include "kit/Game.h"

namespace animalpuzzle {

std::vector<kit::Game> Games();

}
