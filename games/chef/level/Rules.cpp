#include "games/chef/level/Rules.h"
#include "engine/base/Random.h"

using namespace engine;

namespace chef {

constexpr Vector catchReach{1.5f, 0.7f};

int Plates::Under(float x) const {
    return std::clamp(int(std::lround((x - X(0)) / (X(1) - X(0)))), 0, count - 1);
}

int Plates::AnyBut(int plate) const {
    return (plate + RandomInteger(1, count)) % count;
}

Fall JudgeFall(Vector fromLanding) {
    if (fromLanding.y > catchReach.y) return Fall::High;
    if (std::abs(fromLanding.x) < catchReach.x) return Fall::Caught;
    return fromLanding.y <= -catchReach.y ? Fall::Missed : Fall::Near;
}

bool TopBunRhythm::NextIsTop(int stacked, const LevelConfig& config) {
    if (stacked < config.topBunThreshold) return false;
    const bool top = fillingCount == 0;
    if (++fillingCount >= config.topBunFrequency) fillingCount = 0;
    return top;
}

}
