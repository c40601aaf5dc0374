// One visit to the building map. It ends with back, or with the launch of the block game; the host then starts the map anew.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"
#include "games/velmira/MapAnalytics.h"
#include "games/velmira/MapProgressData.h"
#include "kit/GameProgress.h"

namespace shared {
class SceneSwap;
}

namespace velmira {

class GameManager;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Build(std::optional<bool> success);
    void HandleSuccessfulBuild();
    engine::Task<> LaunchGame(VelmiraBlocksLaunchData launch);
    void Exit();
    void AddQAButtons();

    engine::Ref<shared::SceneSwap> scenes;

    kit::GameProgress<MapProgressData>* progress = nullptr;
    MapAnalytics analytics;
    engine::Ref<GameManager> map;
    engine::Task<> building;
};

}
