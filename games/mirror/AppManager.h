// The visit: the map and its levels in turn.
#pragma once
#include "engine/scene/Object.h"
#include "games/mirror/Records.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace mirror {

class ContentManager;
class MapController;

class AppManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Init();
    engine::Ref<MapController> ShowMap();
    // Says whether it came to an end of its own, and not by the back button.
    engine::Task<bool> PlayLevel(LevelPointCfg point);
    void UpdateProgress(int levelIndex);

    engine::Ref<ContentManager> contentManager;
    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;
    kit::GameProgress<PlayerProgressData>* progress = nullptr;
};

}
