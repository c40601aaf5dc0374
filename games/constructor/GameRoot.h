// A visit to the islands: the child chooses one, lights its picture, and is back on the map.
#pragma once
#include "engine/scene/Object.h"
#include "games/constructor/Records.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class SceneSwap;
}

namespace constructor {

class GameLoop;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    // None if the child has left, or a developer has changed the progress.
    engine::Task<std::optional<int>> ChooseLevel(int focus);
    // Says whether it was won.
    engine::Task<bool> PlayLevel(int level);
    engine::Task<> Celebrate(engine::Ref<GameLoop> loop, engine::Cancellation back);
    void ReportStart();
    void SaveLevel(int firstUnfinished);
    void GiveUp(const std::string& why);

    engine::Ref<shared::SceneSwap> scenes;

    GameConfig config;
    kit::GameProgress<ConstructorProgressData>* progress = nullptr; // both are the visit's
    ConstructorAnalytics* analytics = nullptr;
};

}
