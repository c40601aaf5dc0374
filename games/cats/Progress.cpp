/*
 * Mends the saved levels before handing out a reference to one, and works out the step to the next
 * level.
 */
#include "games/cats/Progress.h"

namespace cats {

int& CatsProgressData::LevelOf(MinigameName variant) {
    if (minigamesProgresses.size() < 3) minigamesProgresses.resize(3);
    for (int& level : minigamesProgresses) level = std::max(level, 0);
    return minigamesProgresses[int(variant)];
}

int ProgressShift(const MinigameData& game, int level, int seriesOfMistakes) {
    if (!game.SkipLevel || level == 0) return 1;
    int nextStage = level + 1;
    while (nextStage < std::ssize(game.levels) && game.levels[nextStage].stage == game.levels[level].stage) ++nextStage;
    // If a stage ends after level 4, level 3 without mistakes goes on by 2, not 3.
    return std::clamp(3 - seriesOfMistakes, 1, nextStage - level);
}

}
