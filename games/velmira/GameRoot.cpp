/*
 * Carries one visit from the saved progress to the way out. Run starts Build as a routine of its
 * own and meanwhile waits for back, so Exit can cut the map short at whatever step it has reached.
 * Build shows the map, adds a won building, plays the intro if it is still due, and ends in
 * LaunchGame. The launch is saved there and read again by HandleSuccessfulBuild on the next visit.
 */
#include "games/velmira/GameRoot.h"
#include "engine/scene/Settings.h"
#include "games/shared/maps/QAButtons.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"
#include "games/velmira/GameManager.h"
#include "games/velmira/IntroManager.h"

using namespace engine;
using namespace shared;

namespace velmira {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<MapProgressData>>();
    co_await visit.Begin();
    visit.TakeBackButton();
    if (visit.Record().dev) AddQAButtons();
    Sounds::Of(*this).Play("music");

    const auto& launch = visit.Record().webgame;
    // Three cases: no value for a start without a result, false for a lost level, true for a won
    // one.
    building = Build(launch && launch->ContainsSuccessParam() ? std::optional(launch->GetGameSuccess()) : std::nullopt);
    co_await visit.BackPressed();
    Exit();
}

// Without a result the child has come from the catalog.
Task<> GameRoot::Build(std::optional<bool> success) {
    MapProgressData& data = progress->Data;
    map = scenes->Load<GameManager>("VelmiraMap_MainScene");
    map->ShowBuildings(data.PlayerMapState);
    analytics.SetScreen("Map");
    // Comes after ShowBuildings, since the new building is looked up among the places collected
    // there, and before the count below, which is to include it.
    if (success == true) HandleSuccessfulBuild();
    scenes->Uncover();
    analytics.SetPointCompletedCount(int(data.PlayerMapState.OwnedBuildings.size()));
    if (!data.IntroPlayed) analytics.SetScreen("Intro");
    Visit::Of(*this).ReportStarted();
    // A return from a level, won or lost, continues the session, and GameStart would reset it.
    if (!success) analytics.GameStart();

    if (!data.IntroPlayed) {
        co_await map->intro->Play();
        analytics.SetScreen("Map");
        // Saved after the story has ended, so a visit that is left during the comic shows it again
        // next time.
        data.IntroPlayed = true;
        progress->Save();
    }
    VelmiraBlocksLaunchData launch = co_await map->ChooseBuilding(&analytics, data.LevelsCompleted == 0);
    const Json& levels = (*GetScope().resources.Load<JsonFile>("blocks_velmira")->json)["Levels"];
    launch.Level = data.NextLevel(int(levels.Items().size()));
    co_await LaunchGame(launch);
}

void GameRoot::HandleSuccessfulBuild() {
    MapProgressData& data = progress->Data;
    // Taking the launch out makes one win count once. Without a saved launch there is no telling
    // what was won, and nothing is built.
    const auto won = std::exchange(data.ExpectedGameCompletion, std::nullopt);
    if (!won) return;
    data.LastCompletedLevel = won->Level;
    ++data.LevelsCompleted;
    map->AddSuccessFullBuild(data.PlayerMapState, won->Building, won->Zone);
    analytics.PointEnd();
    progress->Save();
}

Task<> GameRoot::LaunchGame(VelmiraBlocksLaunchData launch) {
    progress->Data.LastSelectedBuilding = launch.Building;
    progress->Data.ExpectedGameCompletion = launch;
    // Saved before leaving, because the next visit learns just whether the level was won;
    // building, zone and level come from this record.
    progress->Save();
    co_await scenes->Cover();
    analytics.LevelStart(launch.Level);
    Visit::Of(*this).LeaveBy([&] { kit::GameProtocol::LaunchGame("blocks", "", launch.GameParams()); });
}

void GameRoot::Exit() {
    StopRoutine(building);
    analytics.Exit();
    Visit::Of(*this).Leave(WayOut::Exit);
}

void GameRoot::AddQAButtons() {
    QAButtons& buttons = QAButtons::AddTo(*object, [this] { return ToJsonText(progress->Data); });
    const auto reset = [this] {
        // Stopped first, so that the running Build cannot write into the data after it has been
        // reset.
        StopRoutine(building);
        progress->ResetData();
        progress->Save();
    };
    buttons.Add("Reset", [this, reset] {
        reset();
        building = Build(std::nullopt);
    });
    buttons.Add("Reset and exit", [this, reset] {
        reset();
        Exit();
    });
    buttons.Add("Skip intro", [this] { map->intro->FinishAndCleanup(); });
}

}
