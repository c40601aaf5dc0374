// The map's funnel. It spans a whole iteration, and so many visits: what has been sent lies in the saved record.
#pragma once
#include "games/gamemap/ProgressionController.h"
#include "kit/Analytics.h"

namespace gamemap {

struct MapAnalyticProperties {
    void Describe(engine::JsonMembers& members);

    int Iteration = 0, Islands = 0, GiftTap = 0;
    std::int64_t MapPlayTime = 0;
};

class MapAnalytics : public kit::Analytics<MapAnalyticProperties> {
public:
    void MapShown(MapProgressData& data, const ProgressionController& progression);
    void GameLaunch(MapProgressData& data);
    void GiftTap(MapProgressData& data);
    // Adds this visit's time to the iteration's.
    void VisitEnds(MapProgressData& data);

private:
    void UpdateProperties(const MapProgressData& data);
};

}
