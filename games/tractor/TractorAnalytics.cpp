#include "games/tractor/TractorAnalytics.h"
#include "games/tractor/vehicle/TractorController.h"

using namespace engine;

namespace tractor {

void TractorAnalyticsParams::Describe(JsonMembers& members) {
    members("Stage", Stage);
    members("Checkpoint", Checkpoint);
    members("Screen", Screen);
    members("GameLoop", GameLoop);
}

void TractorAnalytics::SendStart() {
    Properties.GameLoop = 1;
    SendEvent("Start");
}

void TractorAnalytics::SendGameStart() {
    Properties.Checkpoint = 100;
    Properties.Screen = "Game";
    GameStart(true);
}

void TractorAnalytics::SendLevelWon(const Collection& collected) {
    Properties.Checkpoint = 500;
    Properties.Screen = "Victory";
    GameFinished("Finished", Json::Members{{"HW_fruits", collected.fruits},
                                           {"HW_bonuses", collected.bonuses},
                                           {"HW_puddles", collected.puddles},
                                           {"HW_flowers", collected.flowers},
                                           {"HW_obstacles", 0}});
    Properties.Checkpoint = 600;
    Victory();
    miniGameCounter = 0;
    ++Properties.GameLoop;
}

void TractorAnalytics::SendMiniGameEvent(int checkpoint, const MiniGameAnalyticsData& data) {
    Properties.Checkpoint = checkpoint;
    Json properties;
    if (!data.MiniGameName.empty()) properties.Set("Stage", data.MiniGameName);
    if (!data.Option.empty()) properties.Set("Option", data.Option);
    SendEvent("Achieved", properties);
}

}
