// Builds the levels one after another, and judges the child's tries.
// Whatever a level has waiting is a task of this component, and all that it shows lies in the container: both go with the level.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include "games/memory/LevelGrid.h"

namespace engine {
class Camera;
}

namespace memory {

class GameSettings;
class MatchCell;
class MemoryAnalytics;
class Sides;
class Spark;
struct LevelSettings;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Until the last level is won.
    engine::Task<> Play(MemoryAnalytics& reportsTo);
    void cleanupLevel();

    void forceNextLevel() { ForceLevel(1); }
    void forcePrevLevel() { ForceLevel(-1); }
    void forceRestartLevel() { ForceLevel(0); }
    const LevelSettings& currentLevel() const;

private:
    void loadLevel();
    engine::Task<> Travel();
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
    engine::Ref<engine::Object> gameContainer;
    std::vector<engine::Template<>> landscapes;
    engine::Ref<Sides> sides;
    engine::Template<MatchCell> cellTemplate;
    engine::Template<Spark> sparkEffect;
    engine::Template<> spotTemplate, highlightTemplate;

    MemoryAnalytics* analytics = nullptr; // the visit's, which outlasts this
    engine::Completion<> finished;
    int levelIdx = 0;
    engine::Ref<engine::Object> place, currentPlace; // the landscape that is shown, and its template
    int cellCount = 0; // not yet matched
    int moveIdx = 0;   // counts the taps
    LevelGrid grid;
    float levelCellScale = 1;
    std::vector<engine::Ref<MatchCell>> cells; // empty while no level is on
    engine::Ref<MatchCell> cell1, cell2;       // the open ones of this try
    bool isInitialShow = true, isMatchAnimationPlaying = false;
    float idleElapsed = 0, fireworksElapsed = 0;
};

}
