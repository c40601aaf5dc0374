// A visit to the village: map and house in turn, or the one house that the game map asked for.
#pragma once
#include "games/shapes/GameConfig.h"
#include "games/shapes/GameProgress.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace shapes {

class MapController;
struct MapChoice;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Begin();
    engine::Ref<MapController> LoadMap();
    std::optional<int> LevelWithoutMap();
    void Welcome(MapController& map);
    void ObeyDeveloper(const MapChoice& choice);
    // Says whether the house was built. The screen is covered afterwards.
    engine::Task<bool> PlayLevel(int level);
    void CountWin(int level);
    void TellReportOfProgress();

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;

    GameConfig config;
    kit::GameProgress<GameProgress>* progress = nullptr; // the visit's
    std::optional<int> justBuilt;                        // for the first time: the map hammers it up
    bool inNewSector = false;
    bool explainsLevels = true;
};

}
