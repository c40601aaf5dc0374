// Join the dots: a finger draws contours on an easel, they become a picture, and the picture is hung in a gallery.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace dots {

std::vector<kit::Game> Games();

}
