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

void MusicAnalytics::onSceneLoaded() {
    levelsCompleted = 0;
    GameStart(true);
}

void MusicAnalytics::onLevelStart() {
    UpdateGameTimes();
    Set("Level", ++shared::Lasting<int>("music levels started"));
}

void MusicAnalytics::onLevelComplete() {
    UpdateGameTimes();
    Achieved(300, true);
    if (++levelsCompleted == 3) Achieved(400, true);
}

void MusicAnalytics::onVictory() {
    UpdateGameTimes();
    Set("Screen", "Victory");
    Victory();
}

}
