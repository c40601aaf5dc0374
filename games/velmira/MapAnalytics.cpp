/*
 * Sends the map's events together with what is known of the session and of the place last tapped.
 * That knowledge lies in Session rather than in the object, so it outlasts the map's restart
 * between levels. GameStart begins it anew, PointStart sets the place, and the later events report
 * on that place.
 */
#include "games/velmira/MapAnalytics.h"
#include "engine/storage/Preferences.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;

namespace velmira {

namespace {

struct Session {
    static Session& Current() { return shared::Lasting<Session>(); }

    bool first = true;
    int pointId = -1, pointRestarts = 0, pointStarts = 0;
    std::string pointStatus = "None";
    double began = 0, pointBegan = 0;
    bool wasLevelStart = false, wasPointEnd = false;
};

double Now() {
    return Engine::Current().App().GetClock().realTime;
}

std::optional<int> FirstTime(bool& was, int checkPoint) {
    // Answers the checkpoint on the first call for a flag and nothing afterwards, as the flag
    // stays set until GameStart resets the session.
    return std::exchange(was, true) ? std::nullopt : std::optional(checkPoint);
}

}

void MapAnalytics::UpdateProperties() {
    client.SetProperty("GamePlayTime", std::int64_t(Now() - Session::Current().began));
    client.SetProperty("FirstSession", Session::Current().first);
}

void MapAnalytics::SendOfPoint(const std::string& event, Json more, std::optional<int> checkPoint) {
    const Session& session = Session::Current();
    UpdateProperties();
    more.Set("PointId", session.pointId);
    more.Set("PointStatus", session.pointStatus);
    more.Set("Restarts", session.pointRestarts);
    if (checkPoint) more.Set("CheckPoint", *checkPoint);
    client.SendEvent(event, more);
}

void MapAnalytics::GameStart() {
    Session& session = Session::Current();
    // Members not named here fall back to their defaults, so the checkpoints can be sent again in
    // the new session.
    session = {.first = Preferences::GetInt("Velmira_FirstSession", 1) == 1, .began = Now()};
    if (session.first) Preferences::SetInt("Velmira_FirstSession", 0);
    UpdateProperties();
    client.SendEvent("GameStart", Json::Members{{"CheckPoint", 100}});
}

void MapAnalytics::PointStart(int pointId, bool completed) {
    Session& session = Session::Current();
    const std::string key = "Velmira_PointRestarts_" + std::to_string(pointId);
    session.pointId = pointId;
    session.pointStatus = completed ? "Finished" : "NotFinished";
    // Counted for each place in the preferences, beyond the session: the missing value -1 makes
    // the first start 0 restarts, the next one 1.
    session.pointRestarts = Preferences::GetInt(key, -1) + 1;
    session.pointBegan = Now();
    Preferences::SetInt(key, session.pointRestarts);
    const int earlier = session.pointStarts++;
    // The session's first start of a place carries checkpoint 200, the second 500, whichever
    // places they are; later ones carry none.
    SendOfPoint("PointStart", {}, earlier < 2 ? std::optional(earlier == 0 ? 200 : 500) : std::nullopt);
}

void MapAnalytics::ObjectSelected() {
    SendOfPoint("ObjectSelected");
}

void MapAnalytics::LevelStart(int levelId) {
    SendOfPoint("LevelStart", Json::Members{{"LevelId", levelId}}, FirstTime(Session::Current().wasLevelStart, 300));
}

void MapAnalytics::PointEnd() {
    Session& session = Session::Current();
    session.pointStatus = "Finished";
    // The time runs from the tap on the place, so it includes choosing the building and playing
    // the level.
    SendOfPoint("PointEnd", Json::Members{{"PointPlayTime", int(Now() - session.pointBegan)}},
                FirstTime(session.wasPointEnd, 400));
}

void MapAnalytics::Exit() {
    UpdateProperties();
    for (const char* event : {"GameEnd", "Exit"}) client.SendEvent(event, Json::Members{{"CheckPoint", 600}});
}

}
