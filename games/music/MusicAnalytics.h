// How far children come: the kit's funnel, and a count of levels of this game's own.
#pragma once
#include "kit/Analytics.h"

namespace music {

struct MusicAnalyticsParams {
    void Describe(engine::JsonMembers&) {}
};

class MusicAnalytics : public kit::Analytics<MusicAnalyticsParams> {
public:
    void onSceneLoaded();
    void onLevelStart();
    void onMonsterTap() { Achieved(200, true); }
    // Of any level but the last.
    void onLevelComplete();
    void onVictory();

private:
    int levelsCompleted = 0;
};

}
