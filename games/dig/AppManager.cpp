/*
 * Runs a visit from its start to leaving, as one coroutine: Init loads the progress and the
 * levels, then the map and the chosen level take turns until back is pressed on the map or the
 * last level is won and celebrated. The long waits are raced against the back button through
 * Unless, whose empty or false result means that back came first. Scenes are changed under cover.
 * The record behind progress is linked in Init, read by ShowMap and changed by UpdateProgress.
 */
#include "games/dig/AppManager.h"
#include "common/widgets/Iris.h"
#include "engine/base/Log.h"
#include "games/dig/CfgManager.h"
#include "games/dig/level/MainGameManager.h"
#include "games/dig/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace dig {

void AppManager::Settings(SettingList& list) {
    list("cfgManager", cfgManager)("scenes", scenes)("iris", iris)("report", report);
}

Task<> AppManager::Run() {
    Visit& visit = Visit::Of(*this);
    co_await visit.Begin({.channels = {Channel::FX, Channel::Music, Channel::Ambient}});
    report->Reach("Begun");
    visit.TakeBackButton();
    if (!co_await Unless(visit.NextBack(), Init())) {
        // Init and the loading it started must not go on once the visit is left, or they would
        // still start the music and report a start.
        EndWaitingTasks();
        cfgManager->EndWaitingTasks();
        co_return visit.Leave();
    }

    iris->SetClosed(true); // only now, so that back could be pressed while the levels were loading
    while (true) {
        const Ref<MapController> map = ShowMap();
        const std::optional<int> index = co_await Unless(visit.NextBack(), map->Choose());
        if (!index) break;
        // Asked before PlayLevel puts another scene in the map's place.
        const bool isLastLevel = map->IsLastLevel(*index), withPreview = map->HasPreview(*index);
        co_await scenes->Cover(map->PlaceOf(*index));
        // A last level that was left early leads back to the map like the others.
        if (co_await PlayLevel(*index, withPreview) && isLastLevel) break;
        co_await scenes->Cover();
    }
    visit.Leave();
}

Task<> AppManager::Init() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<StarProgress>>();
    co_await visit.LoadLate(*progress);
    // Init does not save this; UpdateProgress writes it along with the stars.
    ++progress->Data.RunCount;

    cfgManager->SetConfigUrl(visit.Record().configUrl);
    const Completion<> never;
    bool loaded = false;
    try {
        loaded = co_await cfgManager->LoadRemoteConfigs();
    } catch (const std::exception& error) {
        LogError(std::string("[AppManager.Init] ") + error.what());
    }
    if (!loaded) co_await never; // there is nothing to play; back leads out

    Sounds::Of(*this).Play("music");
    Sounds::Of(*this).Play("ambient");
    visit.ReportStarted();
    Voice::Of(*this).Say(progress->Data.RunCount == 1 ? "first_run_tutorial_intro" : "start_game");
    report->Reach("NoStars");
}

Ref<MapController> AppManager::ShowMap() {
    const Ref<MapController> map = scenes->Load<MapController>("Dig_2_0_MapScene");
    report->Reach("Map");
    map->Startup(cfgManager->MapInfo());
    map->Show(progress->Data);
    if (Visit::Of(*this).Record().dev)
        DeveloperButtons::AddUnlockOnlyTo(*map->object).Subscribe(*map, [this, map] {
            // Passes the level that waits with one star, then shows the map again with the new
            // progress.
            UpdateProgress(1, progress->Data.CurrentLevelIndex);
            map->Show(progress->Data);
        });
    scenes->Uncover();
    return map;
}

Task<bool> AppManager::PlayLevel(int index, bool withPreview) {
    const LevelInfo& info = cfgManager->GetLevelByIndex(index);
    // Level 0 is reported by name instead of number, and the usual start_level is not said for it.
    const bool tutorial = index == 0;
    report->Set("level", tutorial ? "Tutorial" : std::to_string(index));
    report->Set("levelUrl", info.ConfigUrl);
    report->Set("restarts", 0);
    report->Reach("LevelLoaded");
    if (!tutorial) Voice::Of(*this).Say("start_level");

    // A restart is a new scene, so nothing of the last try can reach into the next.
    while (true) {
        const Ref<MainGameManager> level = scenes->Load<MainGameManager>("Dig_2_0_GameScene");
        // One press serves the whole try: it can end the play or, later, the celebration.
        const Cancellation back = Visit::Of(*this).NextBack();
        scenes->Uncover();
        const auto outcome = co_await Unless(back, level->Play(info, {.tutorial = tutorial, .preview = withPreview}));
        if (outcome && outcome->restart) {
            report->Reach("Restart");
            Voice::Of(*this).Say("restart");
            co_await scenes->Cover();
            continue;
        }
        if (outcome) {
            report->Set("stars", outcome->stars);
            report->Reach("Stars");
            // Saved before the celebration, so that leaving during it does not lose the stars.
            UpdateProgress(outcome->stars, index);
        }
        const bool celebrated = outcome && co_await Unless(back, level->Celebrate(outcome->stars));
        level->Stop();
        if (!celebrated) Voice::Of(*this).Stop();
        report->Reach(celebrated ? "Victory" : "Left");
        co_return celebrated;
    }
}

void AppManager::UpdateProgress(int starsCount, int levelIndex) {
    report->Reach("Won");
    kit::GameProtocol::OnProgressChanged(progress->Data.CurrentLevelIndex);
    progress->Data.UpdateProgress(starsCount, levelIndex);
    progress->Save();
}

}
