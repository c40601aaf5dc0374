// One level, from its opening film to the firework. The tutorial is the same, with hints on top.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/Config.h"
#include "games/maze/rules/LevelPointCfg.h"

namespace engine {
class Drawable;
}
namespace shared {
class SceneSwap;
}

namespace maze {

class BackGroundObjectsGenerator;
class MazeCamera;
class ClickHandler;
class CutScenes;
class ObjectGenerator;
class PlayerCharacter;
class TutorialHints;
class TutorialManager;

class MainGameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // The screen is covered.
    void Startup(shared::SceneSwap& cover, const Config& settings, const LevelPointCfg& point, const Labyrinth& labyrinth);
    // Begins anew after every whirlpool, until the fish is reached. Gives the stars.
    engine::Task<int> Play();
    engine::Task<> Celebrate();
    // For a child who leaves.
    void Stop();

private:
    void CreateMaze();
    engine::Task<> ShowStartCutScene();
    void StartGame();
    engine::Task<> PlayUntilVerdict();
    engine::Task<> PreviewTrigger(TutorialTrigger trigger);
    engine::Task<> Lose();
    engine::Task<> Blackout();
    void ReportStars(int count);

    engine::Ref<ObjectGenerator> maze;
    engine::Ref<PlayerCharacter> player;
    engine::Ref<ClickHandler> clickHandler;
    engine::Ref<MazeCamera> camera;
    engine::Ref<CutScenes> cutScenes;
    engine::Ref<BackGroundObjectsGenerator> backGroundFish;
    engine::Ref<TutorialManager> triggers;
    engine::Ref<TutorialHints> hints;
    engine::Ref<engine::Object> finalBubbles;
    engine::Template<> finalFirework;
    std::vector<engine::Ref<engine::Drawable>> water;
    std::vector<engine::Color> waterTints; // the levels take them in turn

    engine::Ref<shared::SceneSwap> scenes;
    Config config;
    LevelPointCfg cfg;
    Labyrinth level;
};

}
