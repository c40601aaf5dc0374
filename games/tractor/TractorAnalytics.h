// The usual funnel, and checkpoints for the stations: 1100, 1200 and 1500 for a level's first, 2100 and so on for its second.
#pragma once
#include "kit/Analytics.h"

namespace tractor {

struct Collection;

struct MiniGameAnalyticsData {
    std::string MiniGameName, Option; // what is empty is not sent
};

struct TractorAnalyticsParams {
    void Describe(engine::JsonMembers& members);

    std::optional<std::string> Stage, Screen;
    int Checkpoint = 0, GameLoop = 0;
};

class TractorAnalytics : public kit::Analytics<TractorAnalyticsParams> {
public:
    void SendStart();
    void SendGameStart();
    void SendLevelWon(const Collection& collected);
    void SendMiniGameStart(const MiniGameAnalyticsData& data) { SendMiniGameEvent(++miniGameCounter * 1000 + 100, data); }
    void SendMiniGameAchieved(const MiniGameAnalyticsData& data) { SendMiniGameEvent(Properties.Checkpoint + 100, data); }
    void SendMiniGameEnd(const MiniGameAnalyticsData& data) { SendMiniGameEvent(miniGameCounter * 1000 + 500, data); }

private:
    void SendMiniGameEvent(int checkpoint, const MiniGameAnalyticsData& data);

    int miniGameCounter = 0;
};

}
