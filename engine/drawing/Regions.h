// Where a picture is empty and where it is opaque, so that a large one costs no more than what it shows.
#pragma once
#include "engine/drawing/Pixels.h"

namespace engine {

// Boxes in shares of the picture, from its lower left.
struct Regions {
    explicit Regions(const Pixels& pixels);
    Regions() = default;

    Box filled{{0, 0}, {1, 1}}; // round all that can be seen
    Box hollow;                 // nothing in it can be seen
    Box solid;                  // nothing shines through it
};

}
