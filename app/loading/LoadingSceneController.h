// The loading scene: the mascot, a monster in a look of its choice, and a small game that lasts as long as the loading does.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Components;
class Figure;
}

namespace app {

class ImagesFader;

class ILoadingMiniGame {
public:
    virtual ~ILoadingMiniGame() = default;
    // Over once the game runs, and once it has faded out.
    virtual engine::Task<> StartMiniGame() = 0;
    virtual engine::Task<> Terminate() = 0;
};

class LoadingSceneController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Lasts for the least loading time, so that the scene never only flashes up.
    engine::Task<> StartMiniGame();
    engine::Task<> TerminateMiniGame();

private:
    engine::Ref<ImagesFader> _gravikImagesFader;
    engine::Ref<ILoadingMiniGame> _loadingMiniGame;
    engine::Ref<engine::Figure> _monsterAnimator;
    float _minLoadingTime = 2;
};

void AddLoadingComponents(engine::Components& components);

}
