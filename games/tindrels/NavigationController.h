// Walks the child through the stages, from screen to screen, and says what back means on each.
#pragma once
#include "games/tindrels/level/GameController.h"
#include "games/tindrels/map/MapController.h"
#include "games/tindrels/screens/CutsceneController.h"
#include "games/tindrels/screens/Screens.h"

namespace shared {
class CameraFit;
}

namespace tindrels {

NAMED_ENUM(State, None, Map, Game, Victory, Cutscene, End, Error);

class NavigationController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Initialize(PlayerProgress& progress, GameConfig config);
    // Until the child leaves the game.
    engine::Task<> Run();
    State Current() const { return state; }

    // For developers: one level that counts for nothing; and a win without playing, if a level is on.
    engine::Task<> TryLevel(int number);
    void FinishCurrentLevel();

private:
    enum class Outcome { Passed, Invalid, Left };

    engine::Task<Outcome> PlayCutscene(StageConfig stage);
    engine::Task<Outcome> PlayMap(StageConfig stage);
    // Whether it was won.
    engine::Task<bool> PlayLevel(StageConfig stage, MapObjectConfig device);
    void StartLevel(int number);
    void Encourage();
    bool Advance();
    void ReportPlaythrough();

    // Goes on when the screens have changed, which may be behind closed doors.
    engine::Task<> SetState(State next);
    void ShowScreens();
    void SizeUnits();
    // Whether it ran to its end. Back ends the waiting, but not while the doors move.
    engine::Task<bool> UnlessBack(engine::Task<> task);

    engine::Ref<shared::CameraFit> fit;
    engine::Ref<engine::Object> screens; // all that hang on the camera
    float levelUnits = 1;                // how many a level shows, as a share of what the other screens do
    engine::Ref<MapController> map;
    engine::Ref<engine::Object> gameScreen;
    engine::Template<GameController> gameTemplate;
    engine::Ref<CutsceneController> cutscene;
    engine::Ref<VictoryController> victory;
    engine::Ref<GameEndViewController> end;
    engine::Ref<Doors> doors;

    PlayerProgress* progress = nullptr; // the visit's
    GameConfig config;
    State state = State::None;
    engine::Ref<GameController> game;
    engine::Task<> doorsOpening;
    bool stageWon = false, playthroughWon = false; // by the last level
    bool encouraged = false;
};

}
