// How far children come: the kit's funnel, and a count of levels of this game's own.
#pragma once
#include "kit/Analytics.h"

namespace music {

struct MusicAnalyticsParams {
    void Describe(engine::JsonMembers& members);

    bool FirstLevelComplete = false, FirstMonsterTap = false;
    int LevelsCompleted = 0; // the last one is not counted
};

class MusicAnalytics : public kit::Analytics<MusicAnalyticsParams> {
public:
    void onSceneLoaded();
    void onLevelStart();
    void onMonsterTap();
    // Of any level but the last.
    void onLevelComplete();
    void onVictory();
};

}
