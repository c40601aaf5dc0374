// A visit: the book, a level, and the book again, until the child leaves it.
#pragma once
#include "engine/scene/Object.h"
#include "games/seek/KovinksAnalytics.h"
#include "games/seek/map/MapConfig.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class SceneSwap;
}

namespace seek {

struct PlayerProgressData {
    void Describe(engine::JsonMembers& members) { members("CurrentLevelIndex", CurrentLevelIndex); }
    int CurrentLevelIndex = 0; // the first that is not completed
};

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Begin();
    // None if the child goes back.
    engine::Task<std::optional<int>> ChooseLevel();
    engine::Task<> PlayLevel(int index);
    void OnLevelCompleted(int index);
    engine::Task<> Cover();

    engine::Ref<shared::SceneSwap> scenes;

    kit::GameProgress<PlayerProgressData>* progress = nullptr;
    KovinksAnalytics* analytics = nullptr;
    std::vector<LevelData> levels;
    MapConfig map;
    bool lastLevelCompleted = false; // for the first time
};

}
