// The village: a plot for every level along a road, as far as the fog lets a child see.
#pragma once
#include "engine/scene/Object.h"
#include "games/shapes/map/Village.h"

namespace common {
class IdleTimer;
}
namespace shared {
class CameraPan;
class Hand;
}

namespace shapes {

class MapItem;
class MapWalker;
class RoadMap;

struct MapChoice {
    enum Kind { House, Unlock, Reset }; // the last two are a developer's buttons

    Kind kind = House;
    int level = 0;
    std::optional<engine::Vector> place;
};

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Display(const GameProgress& progress, std::optional<int> justBuilt);
    int Sector() const { return sector; }
    // From the sector that has just opened.
    engine::Task<> LiftFog();
    // What a child hears on the first sight of the map.
    engine::Task<> Introduce();
    engine::Task<MapChoice> Choose(bool forDeveloper);

private:
    struct MapSector {
        void Settings(engine::SettingList& list);

        int maxLevelNumber = 0;
        float fogAt = 0, rightCameraLimit = 0;
    };

    void OpenSector(const GameProgress& progress);
    engine::Task<> SendWalkers(engine::Ref<MapItem> from, engine::Ref<MapItem> to);
    engine::Task<> PointAt(engine::Ref<MapItem> house);
    engine::Task<> OnTap(engine::Vector at);

    std::vector<MapSector> sectors;
    engine::Ref<engine::Object> mapItemsContainer, fog;
    engine::Ref<RoadMap> roads;
    engine::Ref<shared::CameraPan> pan;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> hints;
    engine::Template<MapWalker> walker;
    engine::Template<> sparkles;

    int sector = 0;
    std::vector<engine::Ref<MapItem>> houses; // in the order of their numbers
    engine::Completion<MapChoice> chosen;
};

}
