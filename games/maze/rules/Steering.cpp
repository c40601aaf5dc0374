#include "games/maze/rules/Steering.h"
#include "engine/base/Approach.h"
#include <optional>

using namespace engine;

namespace maze {
namespace {

constexpr float bodySize = 0.34f;                    // from the middle to each side
constexpr float checkDistance = longestStep + 0.01f; // a side feels a wall before a step is refused for it
constexpr float probeSpread = 0.16f;                 // each side has two probes, so far from its middle
constexpr float minOffset = 0.1f;                    // a target that is less far to the side is not worth a slide

Vector Along(Vector side) {
    return {std::abs(side.y), std::abs(side.x)};
}

// Of the sides that face this way and touch a wall, the one that faces it most.
std::optional<Vector> BlockedSide(Vector at, Vector way, const Walls& walls) {
    std::optional<Vector> blocked;
    for (const Vector side : {Vector{0, 1}, Vector{0, -1}, Vector{1, 0}, Vector{-1, 0}}) {
        if (Dot(way, side) <= (blocked ? Dot(way, *blocked) : 0)) continue;
        const Vector middle = at + side * (bodySize + checkDistance), spread = Along(side) * probeSpread;
        if (!walls.IfFreePosition(middle + spread) || !walls.IfFreePosition(middle - spread)) blocked = side;
    }
    return blocked;
}

Vector GuardedStep(Vector from, Vector target, float step, const Walls& walls) {
    const Vector to = MoveTowards(from, target, step);
    const Vector head = to + (target - from).Direction() * bodySize;
    // The head alone would let the body cut a corner. Who is caught in poison may still swim out of it.
    const bool entersWall = walls.IfFreePosition(from) && !walls.IfFreePosition(to);
    return entersWall || !walls.IfFreePosition(head) ? from : to;
}

}

Vector Steer(Vector from, Vector target, float step, const Walls& walls) {
    if (const std::optional<Vector> side = BlockedSide(from, target - from, walls)) {
        const float aside = Dot(target - from, Along(*side));
        if (std::abs(aside) >= minOffset) target = from + Along(*side) * aside;
    }
    return GuardedStep(from, target, step, walls);
}

}
