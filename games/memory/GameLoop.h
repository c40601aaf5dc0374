// Runs a visit: builds the levels one after another, judges the child's tries, and hands back to the host at the end.
// Whatever a level has waiting is a task of this component, and all that it shows lies in the container: both go with the level.
#pragma once
#include "engine/scene/Object.h"
#include "games/memory/LevelGrid.h"
#include "kit/IntegrationFramework.h"

namespace engine {
class Button;
class Camera;
class Sprite;
}

namespace memory {

class AudioController;
class GameSettings;
class MatchCell;
class MemoryAnalytics;
class Spark;
struct LevelSettings;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void Destroyed() override;

    void forceNextLevel() { ForceLevel(1); }
    void forcePrevLevel() { ForceLevel(-1); }
    void forceRestartLevel() { ForceLevel(0); }
    const LevelSettings& currentLevel() const;

private:
    void Initialize();
    void OnInitialized();
    void OnBackButtonClick();
    void GameFinished();
    MemoryAnalytics& Analytics() const;

    void loadLevel();
    void cleanupLevel();
    void ForceLevel(int step);
    void NextLevel();
    void FitToView();
    engine::Vector PositionOf(std::size_t cell) const;
    engine::Task<> InitialShow();
    void setAllCellsInteractable(bool on);
    void setAllCellsShaking(bool on);

    void onCellTap(MatchCell& cell);
    void CloseTry();
    engine::Task<> Mismatch();
    engine::Task<> Match();
    engine::Task<> playMatchAnimation(engine::Sprite sprite, float delay);
    void onMatchAnimationStart();
    void onMatchAnimationEnd();
    void SendMatchAnalytics() const;
    void UpdateFireworks();
    void spawnSparkEffect(engine::Vector at, engine::Color color, float factor);

    engine::Ref<GameSettings> settings;
    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::Object> gameContainer, tuningMenu;
    engine::Ref<engine::Button> backButton;
    engine::Ref<AudioController> audioController;
    engine::Template<MatchCell> cellTemplate;
    engine::Template<Spark> sparkEffect;
    engine::Template<> spotTemplate, highlightTemplate;

    std::optional<kit::IntegrationFramework> integration;
    int levelIdx = 0;
    int cellCount = 0; // not yet matched
    int moveIdx = 0;   // counts the taps
    LevelGrid grid;
    float levelCellScale = 1;
    std::vector<engine::Ref<MatchCell>> cells; // empty while no level is on
    engine::Ref<MatchCell> cell1, cell2;       // the open ones of this try
    bool isInitialShow = true, isMatchAnimationPlaying = false, isGameFinished = false;
    float idleElapsed = 0, fireworksElapsed = 0;
};

}
