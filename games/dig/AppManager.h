// The visit: the map and its levels in turn.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/grid/StarProgress.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace common {
class Iris;
}
namespace shared {
class Report;
class SceneSwap;
}

namespace dig {

class CfgManager;
class MapController;

class AppManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Init();
    engine::Ref<MapController> ShowMap();
    // Says whether it was won and its show seen to the end.
    engine::Task<bool> PlayLevel(int index, bool withPreview);
    void UpdateProgress(int starsCount, int levelIndex);

    engine::Ref<CfgManager> cfgManager;
    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<common::Iris> iris;
    engine::Ref<shared::Report> report;
    kit::GameProgress<shared::StarProgress>* progress = nullptr;
};

}
