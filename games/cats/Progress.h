// What is saved, and how far a won level takes the child.
#pragma once
#include "games/cats/Config.h"

namespace cats {

struct CatsProgressData {
    void Describe(engine::JsonMembers& members) { members("minigamesProgresses", minigamesProgresses); }
    // The index of the variant's next level; 0 is the tutorial. What was stored is mended on the way.
    int& LevelOf(MinigameName variant);

    std::vector<int> minigamesProgresses{0, 0, 0};
};

// By how many levels to go on: up to three after good play, but never past the first of the next stage.
int ProgressShift(const MinigameData& game, int level, int seriesOfMistakes);

}
