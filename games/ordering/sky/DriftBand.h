// Where loose stars drift: between two boxes, so around the constellation. Its four sides overlap in the corners.
#pragma once
#include "engine/base/Geometry.h"

namespace ordering {

struct DriftBand {
    enum class Side { Top, Bottom, Left, Right };

    static Side AnySide();
    engine::Vector PointIn(Side side) const;
    // The side that holds this place; in a corner, the other one. Left for a place outside the band.
    Side NextSide(engine::Vector at, Side present) const;

    engine::Box inner, outer;

private:
    engine::Box BoxOf(Side side) const;
};

}
