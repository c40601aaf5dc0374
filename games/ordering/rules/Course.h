// A child's way through the levels: where it starts, which comes next, and which is played again.
#pragma once
#include "games/ordering/rules/SyntaxConfig.h"
#include "games/ordering/rules/SyntaxStarInfo.h"
#include "kit/content/MiniGameProgress.h"

namespace ordering {

struct Course {
    // False if it has no level that can be built.
    bool Load(const SyntaxConfig& loaded);
    // Before the tutorial, at the level for a child who is about to reach this age; without one, at the first.
    void StartAfresh(int childAge);
    // The tutorial until it is done; past the last level, any. Levels that cannot be built are skipped: no stars if all are.
    StarInfos DrawLevel();
    // A full row whose last star was wrong. Once there have been too many in a visit, each has its level played again.
    void CountMistake();
    // After a level. False if the child stays where it is.
    bool Advance();
    // From 1. The tutorial counts as the first level, whose kind it is.
    int LevelNumber() const { return progress.FirstLevelTutorialCompleted ? progress.LastLevelIndex + 1 : 1; }

    kit::SyntaxProgress progress;

private:
    bool IsPastTheEnd() const { return progress.LastLevelIndex < 0 || progress.LastLevelIndex >= int(config.Levels.size()); }
    StarInfos DrawAnyLevel() const;

    SyntaxConfig config;
    int mistakeCount = 0;
    bool levelFailed = false;
};

}
