// Which level is played, and when it counts as lost.
#pragma once
#include "games/math/GameConfig.h"

namespace math {

// For the game map's level, which counts from 1.
int LevelForHub(int mapLevel, int levelCount);
// Beyond the last level, one of the later ones is played again; never the very last.
int LevelToPlay(int level, int levelCount, const Variant& variant);
// Nobody is told so: the next level is just an easier one.
bool IsLost(const Variant& variant, int level, int errors, int hints);

}
