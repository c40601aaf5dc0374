/*
 * Runs the maze game from start to leave, going back and forth between the map and a level. Run
 * opens the visit, and Play then loops until the player goes back from the map or wins the last
 * level. Begin has to come first, as it loads the config from which both the map and the levels
 * are read. Progress is linked from the visit, changed in UpdateProgress and saved separately.
 */
#include "games/maze/AppManager.h"
#include "engine/base/Log.h"
#include "games/maze/level/MainGameManager.h"
#include "games/maze/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace maze {

void AppManager::Settings(SettingList& list) {
    list("scenes", scenes)("report", report)("rootCfg", rootCfg);
}

Task<> AppManager::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<StarProgress>>();
    co_await visit.Begin({.channels = {Channel::Music, Channel::Ambient, Channel::FX}});
    visit.TakeBackButton();
    // An exception, such as the one ShowMap throws, ends the game with a line in the log, and the
    // visit is still left in the regular way below.
    try {
        co_await Play();
    } catch (const std::exception& failure) {
        LogError(failure.what());
    }
    visit.Leave();
}

Task<> AppManager::Play() {
    Begin();
    while (true) {
        const Ref<MapController> map = ShowMap();
        scenes->Uncover();
        // Empty if the back button comes before a choice; on the map that ends the game, while in
        // a level it only leads back here.
        const std::optional<LevelPointCfg> point = co_await Unless(Visit::Of(*this).NextBack(), map->Choose(progress->Data));
        if (!point) co_return;
        // Asked while the map is still up, since PlayLevel loads another scene.
        const bool isLast = point->levelIndex >= map->LastLevelIndex();
        co_await scenes->Cover();
        // False both when the player went back and when the level could not be read; either way
        // the map comes next.
        const bool won = co_await PlayLevel(*point);
        if (won && isLast) co_return; // the host's screen comes up over the freed fish
        Sounds::Of(*this).Play("labirint_final1");
        // The cover stays on while the next turn of the loop builds the map, and Uncover takes it
        // off.
        co_await scenes->Cover();
    }
}

void AppManager::Begin() {
    const Visit& visit = Visit::Of(*this);
    report->Reach("Begun");
    config = Config::Load(GetScope().resources, rootCfg);
    const std::string& configUrl = visit.Record().configUrl;
    report->Set("configUrl", configUrl.empty() ? "gameCfgUrl_is_null_or_empty" : configUrl);
    report->Reach("Config");
    Sounds::Of(*this).Play("defaultMusic");
    visit.ReportStarted();

    // The count goes up in memory on every run, but only the first is saved at once, so that the
    // introduction is not heard again. Later counts are written with the next won level.
    const bool firstRun = ++progress->Data.RunCount == 1;
    Voice::Of(*this).Say(firstRun ? "first_run_tutorial_intro" : "start_game");
    if (firstRun) progress->Save();
}

Ref<MapController> AppManager::ShowMap() {
    const Result<CellGrid> grid = config.Map(GetScope().resources);
    // Without a map there is nothing to choose from, so this ends the game, unlike a level that
    // fails to load.
    if (!grid) throw std::runtime_error(grid.Why());
    const Ref<MapController> map = scenes->Load<MapController>("Maze_2_0_MapScene");
    report->Reach("Map");
    map->CreateMap(*grid, progress->Data);
    if (Visit::Of(*this).Record().dev) AddCheatButton(*map);
    Visit::Of(*this).BackButton()->SetActive(true);
    Sounds::Of(*this).Play("labirint_ambient");
    return map;
}

// It saves nothing: the next won level does.
void AppManager::AddCheatButton(MapController& map) {
    DeveloperButtons::AddUnlockOnlyTo(*map.object).Subscribe(map, [this, &map] {
        const int current = progress->Data.CurrentLevelIndex;
        // Does nothing while the map is busy or once the current index has passed the last level.
        // Otherwise each press gives the current level one star and shows the result on the map.
        if (!map.Idle() || current > map.LastLevelIndex()) return;
        UpdateProgress(1, current);
        map.ShowAfterGame(progress->Data);
    });
}

Task<bool> AppManager::PlayLevel(LevelPointCfg point) {
    // Read before the scene is loaded, so a broken level returns to the map without its scene ever
    // being set up.
    const Result<Labyrinth> labyrinth = config.Level(GetScope().resources, point.levelIndex);
    if (!labyrinth) {
        LogError(labyrinth.Why());
        co_return false;
    }
    report->Set("level", point.levelIndex);
    report->Set("levelUrl", config.levels[point.levelIndex]);
    report->Reach("LevelLoaded");

    const Ref<MainGameManager> level = scenes->Load<MainGameManager>("Maze_2_0_GameScene");
    level->Startup(*scenes, config, point, *labyrinth);
    // Empty if the back button comes before the win. The level is then stopped, and neither stars
    // nor progress are recorded.
    const std::optional<int> stars = co_await Unless(Visit::Of(*this).NextBack(), level->Play());
    if (!stars) {
        if (!point.IsTutorial()) report->Reach("Left");
        level->Stop();
        co_return false;
    }
    UpdateProgress(*stars, point.levelIndex);
    // Saved before the celebration, so a player who quits during it keeps the win.
    progress->Save();
    report->Reach("Won");
    co_await level->Celebrate();
    co_return true;
}

void AppManager::UpdateProgress(int starsCount, int levelIndex) {
    kit::GameProtocol::OnProgressChanged(progress->Data.CurrentLevelIndex);
    progress->Data.UpdateProgress(starsCount, levelIndex);
}

}
