// The reading game of the app: bridges of shapes, letters, syllables and words, for the length of a session.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace syllables {

std::vector<kit::Game> Games();

}
