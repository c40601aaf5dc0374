/*
 * Reports a player's way through a game to an analytics client and measures play time along the
 * way. Reports that mark a stage first set shared properties such as Screen and Checkpoint, which
 * stay on the client for later events. Every event then passes through SendEvent, which refreshes
 * the times and the game's own properties before the event itself goes out. InjectClient has to
 * come before any report, since they all use client.
 */
#include "kit/Analytics.h"
#include "common/log/Logger.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace kit {

static double Now() {
    return Engine::Current().App().GetClock().realTime;
}

std::int64_t AnalyticsTime::GamePlayTime() const {
    return loopBegan ? std::llrint(float(Now() - *loopBegan)) : 0; // halves go to the even number
}

void AnalyticsTime::StartNewGameLoopClock() {
    loopBegan = Now();
}

void AnalyticsTime::StopAndSaveTotalGameplayTime() {
    // Each loop is rounded before it is added: three loops of 1.4 seconds bank 1 + 1 + 1 = 3, not
    // 4. With no loop running this adds 0, so a second stop changes nothing.
    banked += GamePlayTime();
    loopBegan.reset();
}

void IAnalytics::InjectClient(std::shared_ptr<IGameAnalyticsClient> given) {
    client = given ? given : std::make_shared<AnalyticsClient>();
}

void IAnalytics::MetaScreenLoaded() {
    time.StopAndSaveTotalGameplayTime();
    client->SetProperty("Screen", "GameMetaScreen");
    client->SetProperty("Checkpoint", 0);
    SendEvent("GameMetaScreenStart");
}

void IAnalytics::LevelTap(AnalyticsLevelStatus levelStatus) {
    const bool blocked = levelStatus == AnalyticsLevelStatus::LevelStatusBlocked;
    SendEvent("LevelTap", Json::Members{{"LevelStatus", blocked ? "Blocked" : "Active"}});
}

// Reports are filtered by these exact values: the blank after a status, and the checkpoints that are texts.
void IAnalytics::GameStart(bool send) {
    achievedCheckpoints.emplace();
    // Banks a loop that is still running; starting the clock first would overwrite loopBegan and
    // lose its seconds.
    time.StopAndSaveTotalGameplayTime();
    time.StartNewGameLoopClock();
    client->SetProperty("Screen", "Game");
    client->SetProperty("Checkpoint", "100");
    client->SetProperty("Status", "NotFinished ");
    // Without the event, the clock, the checkpoints and the properties are still set up for the
    // new loop.
    if (send) SendEvent("GameStart");
}

void IAnalytics::Achieved(int checkpoint, bool once) {
    if (!achievedCheckpoints) {
        common::Logger::Error("[Analytics.Achieved] _achievedCheckpoints is null. _achievedCheckpoints will be created", true);
        achievedCheckpoints.emplace();
    }
    // The checkpoint is noted whatever `once` says, so Achieved(200, false) followed by
    // Achieved(200, true) sends only the first.
    const bool first = achievedCheckpoints->insert(checkpoint).second;
    if (once && !first) return;
    client->SetProperty("Checkpoint", checkpoint);
    SendEvent("Achieved");
}

void IAnalytics::ExitButtonTap() {
    // Sent before the clock stops, so that GamePlayTime still holds this loop's seconds;
    // afterwards it would be 0.
    SendEvent("ExitToGameMetaScreen");
    time.StopAndSaveTotalGameplayTime();
}

void IAnalytics::Exit() {
    SendEvent("Exit");
}

// Leaves the clock running: time goes on counting until ExitButtonTap, MetaScreenLoaded or the
// next GameStart.
void IAnalytics::GameFinished(const std::string& gameEndType, Json properties) {
    client->SetProperty("Status", "Finished ");
    client->SetProperty("Checkpoint", "500");
    properties.Set("GameEndType", gameEndType);
    SendEvent("GameEnd", properties);
}

void IAnalytics::Victory() {
    client->SetProperty("Screen", "Victory");
    client->SetProperty("Checkpoint", "600");
    SendEvent("Victory", Json::Members{{"GameEndType", "Finished"}});
}

void IAnalytics::SendEvent(const std::string& eventName, const Json& properties) {
    UpdateTime();
    client->SetProperties(SerializedProperties());
    client->SendEvent(eventName, properties);
}

void IAnalytics::UpdateTime() {
    client->SetProperty("GamePlayTime", time.GamePlayTime());
    client->SetProperty("TotalGamePlayTime", time.TotalGamePlayTime());
}

}
