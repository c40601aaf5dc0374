/*
 * Runs a visit as one coroutine, which Created hands to Visit. Begin loads the switches, the
 * progress and the figures that the other methods read. Run then plays a single level for the game
 * map and leaves, or goes round between map and level until the child backs out or sees the last
 * figure's celebration to its end. Map and level replace each other in scenes, and wins are saved
 * through CompleteAndSave.
 */
#include "games/mosaic/GameManager.h"
#include "games/mosaic/level/GameCycle.h"
#include "games/mosaic/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"

using namespace engine;
using namespace shared;

namespace mosaic {

void GameManager::Settings(SettingList& list) {
    list("scenes", scenes)("report", report)("switches", switches);
}

Task<> GameManager::Run() {
    Visit& visit = Visit::Of(*this);
    co_await Begin();
    if (const std::optional<int> level = visit.MapLevel()) {
        // The game map counts from 1, so its level 1 is index 0; a level past the last gets a
        // random figure.
        const Outcome outcome = co_await PlayLevel(database.FigureByIndex(*level - 1));
        co_return visit.LeaveToMap(outcome.won);
    }

    const bool isAnyNew = std::ranges::count(progress->Data.SlotStates(figures), SlotState::Opened, &SlotState::kind) > 0;
    Voice::Of(*this).Say(FirstLaunch("Mosaic") ? "game_start_first" : isAnyNew ? "game_start" : "game_start_again");
    for (MapOpenedFrom from = MapOpenedFrom::FirstLaunch;;) {
        const Ref<MapController> map = OpenMap(from);
        co_await scenes->Uncover();
        // Empty when back came before a choice.
        const std::optional<int> slot = co_await Unless(visit.NextBack(), map->Choose());
        if (!slot) co_return visit.Leave();
        // Taken before the level changes the progress: the next OpenMap spawns the slots with
        // these states and then shows the new ones.
        slotsSeen = map->States();
        co_await map->PlayClick(*slot);
        co_await scenes->Cover();

        const Outcome outcome = co_await PlayLevel(figures[*slot]);
        if (outcome.celebrated && figures[*slot] == figures.back()) co_return visit.Leave();
        co_await scenes->Cover();
        // A win whose celebration was cut short counts as coming back, so the map does not shine,
        // though the win is saved.
        from = outcome.celebrated ? MapOpenedFrom::LevelFinished : MapOpenedFrom::BackButton;
    }
}

Task<> GameManager::Begin() {
    Visit& visit = Visit::Of(*this);
    // The switches go first, because they supply the client by which the progress is linked.
    co_await switches.Begin(visit);
    progress = &visit.Link<kit::GameProgress<UserProgress>>(switches.ProgressClient());
    co_await visit.LoadLate(*progress);
    Sounds::Of(*this).Play("music");
    Sounds::Of(*this).Play("ambient");
    visit.ReportStarted();
    visit.TakeBackButton();
    report->Set("launchedFrom", visit.MapLevel() ? "map" : "catalog");
    database = LoadRecord<Database>(GetScope(), "Database").value();
    figures = database.Visible(Config::Get(GetScope(), visit.Record().language));
}

Ref<MapController> GameManager::OpenMap(MapOpenedFrom from) {
    const Ref<MapController> map = scenes->Load<MapController>("Mosaic/Map");
    const UserProgress& data = progress->Data;
    map->SpawnSlots(figures, slotsSeen);
    map->Show(data.SlotStates(figures));
    if (from == MapOpenedFrom::LevelFinished) map->Shine(data.LastPlayedLevelName.value_or(""));
    map->MoveTo(data.CurrentSlot(figures));
    if (Visit::Of(*this).Record().dev) AddDeveloperButtons(*map);
    report->Reach(from == MapOpenedFrom::BackButton ? "BackOnMap" : "Map");
    return map;
}

void GameManager::AddDeveloperButtons(MapController& map) {
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*map.object);
    buttons.unlockNext.Subscribe(map, [this, &map] {
        const int slot = progress->Data.CurrentSlot(figures);
        // A current slot that is completed already is left alone, so its stars are not
        // overwritten.
        if (map.States()[slot].kind != SlotState::Opened) return;
        CompleteAndSave(figures[slot], 3);
        map.Show(progress->Data.SlotStates(figures));
        map.MoveTo(slot);
    });
    buttons.resetProgress.Subscribe(map, [this, &map] {
        progress->ResetData();
        progress->Save();
        map.Show(progress->Data.SlotStates(figures));
        map.MoveTo(0);
    });
}

// The name is taken by value, as the coroutine outlives the call and a test level puts its own
// name in.
Task<GameManager::Outcome> GameManager::PlayLevel(std::string name) {
    if (switches.UseTestLevel) name = switches.ImageNameTest;
    else progress->Data.LastPlayedLevelName = name;
    const Ref<GameCycle> cycle = scenes->Load<GameCycle>("Mosaic/Level");
    scenes->Uncover();
    report->Set("startedFrom", "GameMetaScreen");
    // Counted from 1 again; a name that is not in the database gives 0.
    report->Set("level", database.IndexOfFigure(name) + 1);
    report->Set("levelName", name);
    report->Set("stars", 0);
    report->Reach("GameStart");

    // One back serves both waits below, so a press ends the level during play as well as during
    // the celebration.
    const Cancellation back = Visit::Of(*this).NextBack();
    const Level level{name, database.GetPhotoNames(name, figures), !progress->Data.IntroTutorCompleted};
    const std::optional<int> stars = co_await Unless(back, cycle->Play(level));
    Outcome outcome{.won = bool(stars)};
    if (stars) {
        // Saved before the celebration, so that leaving in the middle of it keeps the win.
        CompleteAndSave(name, *stars);
        report->Set("stars", *stars);
        report->Reach("GameEnd");
        outcome.celebrated = co_await Unless(back, cycle->Celebrate());
    }
    cycle->Stop();
    if (!outcome.celebrated || !switches.UseTestLevel) co_return outcome;
    co_await scenes->Cover();
    // A test level starts over by calling itself, and it goes on until back cuts a round short.
    co_return co_await PlayLevel(name);
}

void GameManager::CompleteAndSave(const std::string& name, int stars) {
    if (switches.UseTestLevel) return;
    progress->Data.Complete(name, stars);
    progress->Save();
}

}
