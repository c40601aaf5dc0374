/*
 * Runs one visit as a chain of tasks. Run waits for the visit to begin, picks the database and the
 * level list by its record, and then either plays the single level that a map names or shows the
 * intro and alternates between the map and its levels. Both ways build a level through StartGame
 * and wait for its Won task against the back button. The difficulty, the config and what Record()
 * returns belong together: SetDifficulty changes them in step, and completing a list may do so
 * while the level just won is still on screen. Map and level are swapped while the iris is closed.
 */
#include "games/blocks/GameManager.h"
#include "common/widgets/Iris.h"
#include "engine/base/Random.h"
#include "engine/storage/Preferences.h"
#include "games/blocks/DeveloperPanel.h"
#include "games/blocks/IntroLoop.h"
#include "games/blocks/level/GameCycleController.h"
#include "games/blocks/level/Hero.h"
#include "games/blocks/level/Item.h"
#include "games/blocks/map/MapController.h"
#include "games/blocks/map/MapSlot.h"
#include "games/shared/maps/Velmira.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace blocks {

void GameManager::Settings(SettingList& list) {
    list("intro", introTemplate)("map", mapTemplate)("level", levelTemplate)("defaultHero", defaultHero)("iris", iris);
}

// The order matters: the record is read after Begin has finished, SetDifficulty needs the database
// to mend the progress, and PlayForMap needs the config that SetDifficulty loads.
Task<> GameManager::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<UserProgressData>>();
    co_await visit.Begin();
    branded = visit.MapLevel() && IsVelmiraDto(visit.Record());
    database = LoadRecord<Database>(GetScope(), branded ? "DatabaseVelmira" : "Database").value();
    SetDifficulty(kit::Difficulty::FromDto(&visit.Record()));
    Report::Of(*this).Set("launchedFrom", kit::LaunchType::FromDto(&visit.Record()).ToString());
    visit.TakeBackButton();
    if (const std::optional<int> number = visit.MapLevel()) co_return void(co_await PlayForMap(*number));

    visit.ReportStarted();
    if (co_await PlayIntro()) co_await PlayFromCatalog();
    visit.Leave();
}

// Nothing is recorded: the map keeps its own progress.
Task<> GameManager::PlayForMap(int number) {
    Visit& visit = Visit::Of(*this);
    if (number > config.Count()) number = RandomInteger(1, std::max(config.Count(), 2));
    // Numbers count from 1 and indexes from 0; zero or less gives the first level, so 0 and 1 both
    // become index 0.
    const int index = std::max(number, 1) - 1;
    BeginPlaying();
    if (branded) {
        const std::string zone = GetVelmiraZone(visit.Record()).value_or("");
        StartGame(index, GetScope().LoadTemplate<Hero>("Velmira/Heroes/" + GetVelmiraHeroName(zone)));
        const Sprite building = LoadBuildingMain(GetScope().resources, GetVelmiraBuilding(visit.Record()).value_or(""), zone);
        level->item->EnableVelmira(building, level->GetHero().neighbour);
        level->GetHero().Say(Preferences::GetInt("FirstTime", 1) == 1 ? "Tutorial_01" : "Start");
        Preferences::SetInt("FirstTime", 0);
    } else StartGame(index, defaultHero);

    // One cancellation serves both waits. Back during the level leaves `won` false and skips the
    // celebration; back during the celebration only cuts it short, and the win is still passed to
    // LeaveToMap.
    const Cancellation back = visit.NextBack();
    const bool won = co_await Unless(back, level->Won());
    if (won) co_await Unless(back, level->Celebrate());
    // Must come before the iris closes: a failed walk still under way would otherwise start the
    // level again and open the iris.
    level->StopCycle();
    co_await iris->Close();
    visit.LeaveToMap(won);
}

Task<bool> GameManager::PlayIntro() {
    const Ref<IntroLoop> intro = object->Add(introTemplate);
    const Cancellation back = Visit::Of(*this).NextBack();
    iris->SetClosed(false);
    co_await Unless(back, intro->Play());
    // Needed after a skip or a back press as well as after the last panel, so that the picture
    // stands still while the iris closes.
    intro->Stop();
    co_await Unless(back, iris->Close());
    co_await Unless(back, Seconds(0.4));
    if (!back.Cancelled()) intro->object->Destroy();
    co_return !back.Cancelled();
}

Task<> GameManager::PlayFromCatalog() {
    BeginPlaying();
    if (Speaks()) Voice::Of(*this).Say("start");
    Report::Of(*this).Set("startedFrom", "Catalog");
    map = object->Add(mapTemplate);
    // `won` starts as true so that the first map counts as freshly entered. Later it is false only
    // if back ended the level, and the map then appears without its animation. No choice on the
    // map ends the loop and with it the visit.
    for (bool won = true; const std::optional<int> index = co_await ChooseOnMap(!won);) {
        do {
            won = co_await PlayLevel(*index);
            // After the last level of an easier list, `config` is the next one already.
            if (won && !config.TestLevel && *index + 1 == config.Count()) co_return void(co_await Seconds(0.7));
            co_await iris->Close();
            // A test level that is won is built again at once, without the map, so the old level
            // has to go here and not in ChooseOnMap.
            level->object->Destroy();
        } while (won && config.TestLevel);
    }
}

// Gives the index of the chosen level with the iris closed and the map hidden, ready for
// StartGame. If back was pressed it gives nothing and leaves the map as it is.
Task<std::optional<int>> GameManager::ChooseOnMap(bool byBackButton) {
    map->object->SetActive(true);
    EnterMap(!byBackButton);
    Report::Of(*this).Reach(byBackButton ? "BackOnMap" : "Map");
    if (developer) developer->onMap->SetActive(true);
    iris->Open();
    const std::optional<int> index = co_await Unless(Visit::Of(*this).NextBack(), map->Choose());
    if (!index) co_return index;

    if (developer) developer->onMap->SetActive(false);
    Sounds::Of(*this).Play("slotClick");
    co_await map->Slot(*index).PlayClick();
    co_await iris->Close();
    map->object->SetActive(false);
    co_return index;
}

void GameManager::EnterMap(bool animate) {
    map->SetScenery(database.SceneryOf(difficulty).Map);
    map->EnterMap(Record(), config.Count(), animate);
}

// Back does nothing while the hero shows how his walk has ended.
Task<bool> GameManager::PlayLevel(int index) {
    StartGame(index, defaultHero);
    // Each round asks for a new back press, because the one before is used up. While a failure is
    // shown the press is dropped and the wait begins again; in the other phases it ends the level
    // unwon.
    while (!co_await Unless(Visit::Of(*this).NextBack(), level->Won())) {
        if (level->ShowsFailure()) continue;
        level->StopCycle();
        co_return false;
    }
    // Saved before the celebration, so that leaving during it costs no progress. From here on
    // config and difficulty may already be those of the next list.
    if (!config.TestLevel) CompleteAndSave(index);
    co_await level->Celebrate();
    co_return true;
}

void GameManager::BeginPlaying() {
    Sounds::Of(*this).Play(branded ? "velmiraMusic" : "music");
    if (!branded) Sounds::Of(*this).Play("ambient");
    if (Visit::Of(*this).Record().dev) AddDeveloperPanel();
}

// Builds the level behind the closed iris and then opens it. The setup refers to the database and
// config held here, and Generate has read what it needs from them when it returns.
void GameManager::StartGame(int index, Template<Hero> hero) {
    Report::Of(*this).Set("startedFrom", "GameMetaScreen");
    level = object->Add(levelTemplate);
    level->Generate({database, database.SceneryOf(difficulty).Level,
                     config.TestLevel ? *config.TestLevel : config.Levels.at(index), index, LessonOf(index, difficulty), hero,
                     *iris});
    // The hero exists only after Generate, so this cannot move up.
    level->GetHero().speaks = branded || Speaks();
    level->tutorial->lessonCompleted.Subscribe(*this, [this] { progress->Save(); });
    iris->Open();
}

// English is silent unless the config turns its voices on; other languages speak in either case.
bool GameManager::Speaks() const {
    return config.EngVoicesEnabled || Visit::Of(*this).Language() != "en";
}

// Completes the level in the record of the current difficulty, which is why this comes before any
// change of difficulty. A full easy list leads to medium and a full medium list to hard; after
// hard nothing follows.
void GameManager::CompleteAndSave(int index) {
    Record().Complete(index);
    progress->Save();
    if (!Record().AllCompleted(config.Count())) return;
    if (difficulty == "easy") UpdateDifficulty("medium");
    else if (difficulty == "medium") UpdateDifficulty("hard");
}

// Saves nothing: an empty record may only mean that the server was silent, and must not replace what the child has played.
void GameManager::SetDifficulty(const std::string& name) {
    // Set before Record() is used below, since that looks up the progress by this name.
    difficulty = name;
    const bool brandedList = IsVelmiraDto(Visit::Of(*this).Record());
    config = brandedList ? Config::LoadVelmira(GetScope().resources) : Config::Load(GetScope().resources, name);
    Record().Mend(config.Count(), database.RegularSlotIds);
    Report::Of(*this).Set("difficulty", name);
    // The first call comes from Run, before there is a panel.
    if (developer) developer->difficulty->text = name;
}

// For a change made during play: the protocol is told as well. Run calls SetDifficulty directly,
// because there the name came from the visit itself.
void GameManager::UpdateDifficulty(const std::string& name) {
    kit::GameProtocol::UpdateDifficulty(name);
    SetDifficulty(name);
}

void GameManager::AddDeveloperPanel() {
    developer = object->Add(GetScope().LoadTemplate<DeveloperPanel>("DeveloperPanel"));
    developer->difficulty->text = difficulty;
    developer->finishLevel.Subscribe(*this, [this] {
        // Before the first level there is nothing to win. Otherwise the win takes the usual way
        // through the task that PlayLevel or PlayForMap waits for.
        if (level) level->WinAtOnce();
    });
    developer->difficultyChanged.Subscribe(*this, [this](const std::string& name) {
        UpdateDifficulty(name);
        EnterMap(true);
    });
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*developer->onMap);
    buttons.unlockNext.Subscribe(*this, [this] {
        if (Record().AllCompleted(config.Count())) return;
        CompleteAndSave(Record().MaxLevelIdx + 1);
        EnterMap(true);
    });
    // The emptied data is mended for the easy list first and saved after that, so that the stored
    // record fits the list.
    buttons.resetProgress.Subscribe(*this, [this] {
        progress->ResetData();
        SetDifficulty("easy");
        progress->Save();
        EnterMap(true);
    });
}

}
