/*
 * Sends the events of the map and of the levels, and keeps two running counts, levels started and
 * levels finished. The client's properties are set before the matching event goes out.
 */
#include "games/math/MathAnalytics.h"

using namespace engine;

namespace math {

void MathAnalyticsParams::Describe(JsonMembers& members) {
    members("Errors", Errors);
    members("Phase", Phase);
    members("Level", Level);
    members("Stage", Stage);
    members("GameName", GameName);
    members("LaunchedFrom", LaunchedFrom);
}

void MathAnalytics::MapShown() {
    time.StopAndSaveTotalGameplayTime();
    client->SetProperty("Screen", "GameMetaScreen");
    SetLoopCounts();
    SendEvent("GameMetaScreenStart");
    Properties.Errors = 0;
}

void MathAnalytics::LevelStarted(int number) {
    Properties.Level = number;
    // A level that is played again adds to this count as well.
    ++gameLoops;
    SetLoopCounts();
    GameStart(true);
    Properties.Errors = 0;
}

// The count is raised while the properties are being built, so GameEnd goes out with this level
// already included.
void MathAnalytics::LevelFinished() {
    client->SetProperties(
        Json::Members{{"GameLoopsFinished", ++gameLoopsFinished}, {"Status", "Finished"}, {"Checkpoint", "500"}});
    SendEvent("GameEnd", Json::Members{{"GameEndType", "Finished"}});
}

void MathAnalytics::LevelOver() {
    client->SetProperties(Json::Members{{"Screen", "Victory"}, {"Checkpoint", "600"}});
    SendEvent("Victory");
}

void MathAnalytics::SetLoopCounts() {
    client->SetProperties(Json::Members{{"GameLoopsFinished", gameLoopsFinished}, {"GameLoop", gameLoops}});
}

}
