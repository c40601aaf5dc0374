// One level as the map knows it.
#pragma once
#include "games/shared/grid/CellGrid.h"
#include "games/shared/grid/StarProgress.h"

namespace maze {

enum class StartScenePlayStatus { Skip, PlayOctopus, PlayMaelstrom };

struct LevelPointCfg {
    static LevelPointCfg Of(const shared::CellObject& point) {
        return {point.Whole("levelIndex"), point.Whole("fishSkinIndex"), point.Whole("complexity"),
                StartScenePlayStatus(point.Whole("startScene"))};
    }

    bool IsTutorial() const { return levelIndex == 0; }
    // A level before the current one that was never won stays locked.
    shared::LevelStatus Status(const shared::StarProgress& progress) const {
        using enum shared::LevelStatus;
        return levelIndex == progress.CurrentLevelIndex       ? Current
               : progress.levelsProgress.contains(levelIndex) ? Passed
                                                              : NotPassed;
    }
    // A skin of the figure "figures/fish".
    std::string FishSkin() const;

    int levelIndex = 0, fishSkinIndex = 0, complexityIndex = 0;
    StartScenePlayStatus startScene{};
};

}
