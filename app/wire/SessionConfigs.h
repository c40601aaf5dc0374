// Small configurations that come from the back end: the limits of a mini-game session, and the switch for daily events.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

struct MinigameSessionConfig {
    static MinigameSessionConfig GetDefault() { return {.TimeMin = 120, .TimeMax = 300, .Scale = 2, .LevelCount = 5}; }

    int TimeMin = 0, TimeMax = 0, Scale = 0, LevelCount = 0;

    void Describe(engine::JsonMembers& members) {
        members("TimeMin", TimeMin);
        members("TimeMax", TimeMax);
        members("Scale", Scale);
        members("LevelCount", LevelCount);
    }
};

struct DailyConfig {
    bool IsActive = false;

    void Describe(engine::JsonMembers& members) { members("active", IsActive); }
};

}
