// The building map's events. A session begins with a start from the catalog, and goes on through the levels that it launches.
#pragma once
#include "kit/AnalyticsClient.h"

namespace velmira {

class MapAnalytics {
public:
    void GameStart();
    // A point is a build place.
    void PointStart(int pointId, bool completed);
    void ObjectSelected();
    void LevelStart(int levelId);
    void PointEnd();
    void Exit();

    void SetScreen(const char* name) { client.SetProperty("Screen", name); }
    void SetPointCompletedCount(int count) { client.SetProperty("PointCompletedCount", count); }

private:
    void UpdateProperties();
    void SendOfPoint(const std::string& event, engine::Json more = {}, std::optional<int> checkPoint = {});

    kit::AnalyticsClient client;
};

}
