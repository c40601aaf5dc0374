// The mirror game: a child wipes the dust off a picture, past the spiders who throw it back, and the mascot steps into it.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace mirror {

std::vector<kit::Game> Games();

}
