// A visit to the pack: level after level, and in the main game the map of planets between them.
#pragma once
#include "engine/scene/Object.h"
#include "games/math/GameConfig.h"
#include "games/math/GameProgress.h"
#include "games/math/MathAnalytics.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class SceneSwap;
}

namespace math {

class LevelController;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Result<> Configure();
    // Says whether the child chose one, rather than left.
    engine::Task<bool> ChoosePlanet();
    engine::Task<> PlayLevel();
    void OfferDeveloperButtons(LevelController& level, int index, engine::Task<> playing);
    void SaveEnd(bool lost);
    // The child has pressed back where no map of planets is behind, or has won a level for the game map.
    void Leave(bool won);

    engine::Ref<shared::SceneSwap> scenes;

    kit::GameProgress<GameProgressData>* progress = nullptr; // both are the visit's
    MathAnalytics* analytics = nullptr;
    Variant variant = variants[0];
    GameConfig config;
    bool fromHub = false; // started by the game map
    int currentLevel = 0; // may lie beyond the last
};

}
