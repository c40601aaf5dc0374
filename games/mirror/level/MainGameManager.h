// One level: the spiders come down, and the child wipes until enough of the glass is clean.
#pragma once
#include "engine/scene/Object.h"
#include "games/mirror/ContentManager.h"

namespace shared {
class Hand;
class Terrain;
}

namespace mirror {

class EnemiesManager;
class Sponge;
class WinShow;

class MainGameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // It shows the dust from close by while the picture is on its way.
    void Created() override;

    // Goes on when it is won.
    engine::Task<> Play(LevelPointCfg point, LevelConfig level, LocationContent content);
    engine::Task<> Celebrate();

private:
    void StartGame();
    void UpdateProgress();

    engine::Ref<shared::Terrain> dust;
    engine::Ref<Sponge> sponge;
    engine::Ref<EnemiesManager> enemies;
    engine::Ref<WinShow> show;
    engine::Ref<shared::Hand> hand;
    int resolutionX = 6, resolutionY = 4;
    std::vector<engine::Vector> handWay; // on the first level

    LevelConfig config;
    std::size_t stagesPassed = 0;
    engine::Completion<> clean;
};

}
