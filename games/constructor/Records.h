// The list of levels, what the host keeps for a child, and what analytics is told.
#pragma once
#include "kit/Analytics.h"

namespace constructor {

struct GameConfig {
    void Describe(engine::JsonMembers& members) { members("Levels", Levels); }

    std::vector<std::string> Levels; // names of level files and pictograms, in the map's order
};

struct ConstructorProgressData {
    void Describe(engine::JsonMembers& members) {
        members("LastLevelId", LastLevelId);
        members("progress", oldProgress);
    }

    int LastLevelId = 0; // the first that is not yet completed
    int oldProgress = 0; // the same, from the game's earlier build
};

struct ConstructorAnalyticsParams {
    void Describe(engine::JsonMembers& members) {
        members("Checkpoint", Checkpoint);
        members("Status", Status);
        members("Screen", Screen);
        members("GameLoop", GameLoop);
        members("GameLoopsFinished", GameLoopsFinished);
        members("Level", Level);
        members("WrongSlot", WrongSlot);
    }

    int Checkpoint = 0, GameLoop = 0, GameLoopsFinished = 0, WrongSlot = 0;
    std::string Status = "NotFinished", Screen = "GameMetaScreen";
    std::optional<std::string> Level;
};

using ConstructorAnalytics = kit::Analytics<ConstructorAnalyticsParams>;

}
