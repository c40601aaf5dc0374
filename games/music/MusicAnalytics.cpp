#include "games/music/MusicAnalytics.h"
#include "games/shared/visit/Lasting.h"
#include "kit/GameProtocol.h"

using namespace engine;

namespace music {

static void Set(const std::string& name, Json value) {
    kit::GameProtocol::SetGameAnalyticsProperties(Json::Members{{name, std::move(value)}}, false);
}

// This game's own clock is never started. Each of the kit's events brings true times along.
static void UpdateGameTimes() {
    kit::GameProtocol::SetGameAnalyticsProperties(Json::Members{{"GamePlayTime", 0}, {"TotalGamePlayTime", 0}}, false);
}

void MusicAnalyticsParams::Describe(JsonMembers& members) {
    members("FirstLevelComplete", FirstLevelComplete);
    members("FirstMonsterTap", FirstMonsterTap);
    members("LevelsCompleted", LevelsCompleted);
}

void MusicAnalytics::onSceneLoaded() {
    Properties = {};
    GameStart(true);
}

void MusicAnalytics::onLevelStart() {
    UpdateGameTimes();
    struct Levels {
        int started = 0;
    };
    Set("Level", ++shared::Lasting<Levels>().started);
}

void MusicAnalytics::onMonsterTap() {
    Properties.FirstMonsterTap = true;
    Achieved(200, true);
}

void MusicAnalytics::onLevelComplete() {
    UpdateGameTimes();
    Properties.FirstLevelComplete = true;
    ++Properties.LevelsCompleted;
    Achieved(300, true);
    if (Properties.LevelsCompleted == 3) Achieved(400, true);
}

void MusicAnalytics::onVictory() {
    UpdateGameTimes();
    Set("Screen", "Victory");
    Victory();
}

}
