// The visit: fetches the list of sounds, then keeps the game scene running until the child leaves.
#pragma once
#include "engine/scene/Object.h"
#include "games/bridges/BridgesCourse.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class SceneSwap;
}

namespace bridges {

class TestingUIController;

using BridgesProgress = kit::GameProgress<BridgesProgressData>;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    // Also when a developer has changed the progress.
    engine::Task<> LoadGameScene();
    void OnLevelLoaded(const BridgesLevel& level);

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<TestingUIController> testingUI;

    BridgesProgress* progress = nullptr;
    shared::ReadingConfig config;
};

}
