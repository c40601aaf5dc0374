/*
 * Fills the event properties from the saved record and the visit's clock, and sends each
 * checkpoint once by marking it in that record, which the caller must save.
 */
#include "games/gamemap/MapAnalytics.h"

using namespace engine;

namespace gamemap {

void MapAnalyticProperties::Describe(JsonMembers& members) {
    members("Iteration", Iteration);
    members("Islands", Islands);
    members("MapPlayTime", MapPlayTime);
    members("GiftTap", GiftTap);
}

void MapAnalytics::UpdateProperties(const MapProgressData& data) {
    UpdateTime();
    Properties.Iteration = data.IterationsCompleted + 1;
    Properties.GiftTap = data.GiftTapsCount;
    // The saved time covers earlier visits, the clock this one.
    Properties.MapPlayTime = data.MapIterationPlayTime + time.GamePlayTime();
}

void MapAnalytics::MapShown(MapProgressData& data, const ProgressionController& progression) {
    Properties.Islands = progression.GamesCount();
    UpdateProperties(data);
    // True where an iteration begins: after a taken gift, or on a record with nothing played yet.
    GameStart(progression.IsGiftCollected() || (data.IterationsCompleted == 0 && data.MapIterationPlayTime == 0));
    if (data.GamesCompleted == 1 && !std::exchange(data.Checkpoint300, true)) Achieved(300, true);
    if (progression.IsGiftReached() && !std::exchange(data.Checkpoint500, true)) GameFinished("Finished");
}

void MapAnalytics::GameLaunch(MapProgressData& data) {
    // The order matters: a launch from a later island leaves the checkpoint unmarked.
    if (data.GamesCompleted != 0 || std::exchange(data.Checkpoint200, true)) return;
    UpdateProperties(data);
    Achieved(200, true);
}

void MapAnalytics::GiftTap(MapProgressData& data) {
    UpdateProperties(data);
    ++data.GiftTapsCount;
}

void MapAnalytics::VisitEnds(MapProgressData& data) {
    // Reads the clock before it is stopped below.
    UpdateProperties(data);
    data.MapIterationPlayTime = Properties.MapPlayTime;
    time.StopAndSaveTotalGameplayTime();
}

}
