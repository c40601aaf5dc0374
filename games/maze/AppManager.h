// The visit: the map and its levels in turn.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/Config.h"
#include "games/maze/rules/LevelPointCfg.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace maze {

class MapController;

class AppManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    // Until the child leaves the map, or has won the last level. Throws if the configuration or the map is broken.
    engine::Task<> Play();
    void Begin();
    engine::Ref<MapController> ShowMap();
    void AddCheatButton(MapController& map);
    // Says whether it was won.
    engine::Task<bool> PlayLevel(LevelPointCfg point);
    void UpdateProgress(int starsCount, int levelIndex);

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;
    std::string rootCfg;

    Config config;
    kit::GameProgress<shared::StarProgress>* progress = nullptr;
};

}
