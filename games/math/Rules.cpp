/*
 * Picks a level or judges a played one from the arguments alone, except for the random draws,
 * whose upper bound is left out.
 */
#include "games/math/Rules.h"
#include "engine/base/Random.h"
#include <algorithm>

using engine::RandomInteger;

namespace math {

int LevelForHub(int mapLevel, int levelCount) {
    // A map level of 0 or less gives the first level.
    return mapLevel > levelCount ? RandomInteger(0, levelCount) : std::max(mapLevel, 1) - 1;
}

int LevelToPlay(int level, int levelCount, const Variant& variant) {
    if (level < levelCount) return level;
    // With 12 levels and firstToRepeat 8 the draw gives 8, 9 or 10. With too few levels it is made
    // among all of them.
    const bool enough = variant.firstToRepeat < levelCount - 1;
    return enough ? RandomInteger(variant.firstToRepeat, levelCount - 1) : RandomInteger(0, levelCount);
}

bool IsLost(const Variant& variant, int level, int errors, int hints) {
    return variant.IsMiniGame() && level > 2 && (errors >= 3 || hints > 3);
}

}
