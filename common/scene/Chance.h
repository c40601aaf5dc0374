// Random answers, places and directions, all from the engine's one source of chance.
#pragma once
#include "engine/base/Geometry.h"

namespace common {

namespace QuorvaneRandom {
// Draws one of 0 to 99 and asks whether it is at most `percent`: so 0 succeeds once in a hundred, and only less never does.
bool CalcProbability(float percent);
}

namespace MathUtilities {
inline bool IsRandomPercentLessThan(float percent) {
    return QuorvaneRandom::CalcProbability(percent);
}
}

engine::Vector GetRandomPosition(const engine::Box& rect);
// Evenly over the disc.
engine::Vector GetRandomPositionAround(engine::Vector position, float radius);
// Turned by an angle between the two, in degrees against the clock.
engine::Vector GetRandomDirection(engine::Vector direction, float minAngle, float maxAngle);

}
