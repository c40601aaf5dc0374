// The mosaic: a child lays a figure from shapes, and finds its photo.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace mosaic {

std::vector<kit::Game> Games();

}
