/*
 * Splits the space between the two boxes into four overlapping strips, picks random places in them
 * and tells which strip holds a place.
 */
#include "games/ordering/sky/DriftBand.h"
#include "common/scene/Chance.h"
#include "engine/base/Random.h"

using namespace engine;

namespace ordering {

using enum DriftBand::Side;
static constexpr std::array sides{Top, Bottom, Left, Right};

DriftBand::Side DriftBand::AnySide() {
    return Random(sides);
}

Box DriftBand::BoxOf(Side side) const {
    Box box = outer;
    // With outer from 0 to 10 and inner from 3 to 7 both ways, Top is y 7 to 10 and Right is x 7
    // to 10, so both hold (8, 8). There NextSide turns Top into Right.
    if (side == Top) box.min.y = inner.max.y;
    if (side == Bottom) box.max.y = inner.min.y;
    if (side == Left) box.max.x = inner.min.x;
    if (side == Right) box.min.x = inner.max.x;
    return box;
}

Vector DriftBand::PointIn(Side side) const {
    return common::GetRandomPosition(BoxOf(side));
}

DriftBand::Side DriftBand::NextSide(Vector at, Side present) const {
    for (const Side side : sides)
        if (side != present && BoxOf(side).Contains(at)) return side;
    return BoxOf(present).Contains(at) ? present : Left;
}

}
