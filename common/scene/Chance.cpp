#include "common/scene/Chance.h"
#include "engine/base/Random.h"

using namespace engine;

namespace common {

bool QuorvaneRandom::CalcProbability(float percent) {
    return float(RandomInteger(0, 100)) <= percent;
}

Vector GetRandomPosition(const Box& rect) {
    return {Random(rect.min.x, rect.max.x), Random(rect.min.y, rect.max.y)};
}

Vector GetRandomPositionAround(Vector position, float radius) {
    const float distance = radius * std::sqrt(Random(0, 1));
    return position + Vector::Towards(Random(0, 360)) * distance;
}

Vector GetRandomDirection(Vector direction, float minAngle, float maxAngle) {
    return direction.Turned(Random(minAngle, maxAngle));
}

}
