// Where a picture is empty, opaque or plain, so that a large one costs no more than what it shows.
#pragma once
#include "engine/drawing/Pixels.h"

namespace engine {

// Boxes in shares of the picture, from its lower left.
struct Regions {
    Regions() = default;
    explicit Regions(const Pixels& pixels);

    Box filled{{0, 0}, {1, 1}}; // round all that can be seen
    std::vector<Box> islands;   // round each part of it that stands apart
    Box hollow;                 // nothing in it can be seen
    Box solid;                  // nothing shines through it
    // A part of the solid box in which colours change at most from bottom to top, and what they are at even distances.
    Box plain;
    std::vector<std::uint32_t> colors;
};

}
