/*
 * Reads the widths of four edges from a file's node, and blends two sets of them.
 */
#include "engine/canvas/Axis.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

void Read(Edges& edges, const Node& from) {
    Box sides;
    if (from.value.Items().size() == 4) {
        Read(sides, from);
    } else {
        // Opposite edges share a value: [10, 4] gives 10 left and right, 4 bottom and top.
        Read(sides.min, from);
        sides.max = sides.min;
    }
    edges = {sides.min.x, sides.min.y, sides.max.x, sides.max.y};
}

Edges Between(const Edges& from, const Edges& to, float share) {
    return {Between(from.left, to.left, share), Between(from.bottom, to.bottom, share), Between(from.right, to.right, share),
            Between(from.top, to.top, share)};
}

}
