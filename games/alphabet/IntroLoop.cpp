/*
 * Leads a child through a whole visit as one chain of coroutines. Begin gathers the language,
 * configuration and saved progress, then Run hands over to the full game, the ride, a map level or
 * the row of letters. All four come down to PlayStage, which loads a stage, plays it, counts the
 * win and shows the celebration. They share the selection in GameSettings, the progress and the
 * report, so a letter is selected before its stage loads. The Outcome travels back up and settles
 * which screen follows or how the visit ends.
 */
#include "games/alphabet/IntroLoop.h"
#include "common/widgets/Iris.h"
#include "engine/base/Random.h"
#include "engine/canvas/Button.h"
#include "games/alphabet/map/MapController.h"
#include "games/alphabet/map/StandaloneMapController.h"
#include "games/alphabet/parts/Stage.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"

using namespace engine;
using namespace shared;

namespace alphabet {

void IntroLoop::Settings(SettingList& list) {
    list("scenes", scenes)("iris", iris)("report", report)("switches", switches)("mockProgress", mockProgress);
    list("isRemoteLoad", isRemoteLoad)("ruUrl", ruUrl)("enUrl", enUrl);
}

// The order of the tests matters: the full game and the ride win over a map level, so a number
// from the map counts just for the other catalog types.
Task<> IntroLoop::Run() {
    co_await Begin();
    const std::optional<int> mapLevel = Visit::Of(*this).MapLevel();
    if (Game().IsFullGame()) co_await RunFullGame();
    else if (Game().catalogType == CatalogType::MinecartOnly) co_await RunRide();
    else if (mapLevel) co_await RunMapLevel(*mapLevel);
    else co_await RunLetterRow();
}

// Each step feeds a later one: the switches supply the progress client, the language picks the
// address and the configuration, and the configuration is what the progress is fitted to.
Task<> IntroLoop::Begin() {
    Visit& visit = Visit::Of(*this);
    GameSettings& game = Game();
    co_await switches.Begin(visit);
    game.language = visit.Language();
    game.catalogType = GetCatalogType(visit.Record());
    const std::string url = game.language == "ru" ? ruUrl : enUrl;
    if (isRemoteLoad) game.config = co_await GameConfig::Download(*this, url, game.language);
    else game.config = GameConfig::Packaged(GetScope().resources, game.language);

    progress = &visit.Link<kit::GameProgress<GameProgress>>(switches.ProgressClient());
    co_await visit.LoadLate(*progress);
    if (mockProgress) progress->Data = *FromJsonText<GameProgress>(GetScope().resources.Text("mock_progress").value());
    // Fitting comes after the mock data is put in, so that mock and loaded progress alike match
    // the letters of this configuration.
    progress->Data.FitTo(game.config);
    game.progress = &progress->Data;

    report->Set("launchedFrom", visit.MapLevel() ? "map" : "catalog");
    report->Set("levelUrl", url.empty() ? "gameCfgUrl_is_null_or_empty" : url);
    report->Set("gameName", game.catalogType == CatalogType::MinecartOnly ? "Wagon" : NameOf(StepOf(game.catalogType).state));
    report->Set("phase", int(game.catalogType) + 1);
    report->Reach("Launch");
    if (!game.IsFullGame()) report->Reach("GameName");
    visit.TakeBackButton();
}

// Each turn loads a new map, waits for a choice and plays that letter. How the letter ended is
// passed to the next map as the way it was opened.
Task<> IntroLoop::RunFullGame() {
    Visit& visit = Visit::Of(*this);
    MapOpenedFrom from = MapOpenedFrom::Catalog;
    // The flag starts false on each visit and, once set, stays set. A child who finished the
    // alphabet on an earlier visit can therefore leave a stage and still get the map.
    for (bool lastLetterDone = false;;) {
        const Ref<MapController> map = scenes->Load<MapController>("stagePrefabs/MapController");
        if (visit.Record().dev) AddDeveloperButtons(*map);
        report->Reach("SceneLoaded");
        report->Reach("Map");
        Sounds::Of(*this).Play("mapMusic");
        Reveal();
        // A child who has finished the alphabet and then leaves a stage has had enough of it.
        const bool enough = lastLetterDone && from == MapOpenedFrom::LevelBackButton;
        const Cancellation back = visit.NextBack();
        const Task<MapController::Choice> choosing = map->Choose(from);
        std::optional<MapController::Choice> choice;
        // With enough set, choice stays empty without any waiting, and the visit ends just as if
        // back had been pressed on the map.
        if (!enough) choice = co_await Unless(back, choosing);
        map->Stop();
        if (!choice) co_return visit.Leave();

        Sounds::Of(*this).Stop("mapMusic");
        const Outcome outcome = co_await PlayLetter(*choice);
        // Levels count from 0: with 26 of them, winning level 25 gives 25 + 1 == 26 and sets the
        // flag. Leaving during the show does not set it, though the win itself is saved.
        lastLetterDone |= outcome.won && !outcome.left && choice->level + 1 == std::ssize(Game().config.levels);
        from = outcome.left ? MapOpenedFrom::LevelBackButton : MapOpenedFrom::LevelCompletion;
    }
}

// Plays the chosen letter from the stage where it last stopped through to its end. The selection
// comes first, because the saved stage is looked up by the selected level's letter.
Task<IntroLoop::Outcome> IntroLoop::PlayLetter(MapController::Choice choice) {
    Game().Select(choice.level, choice.small);
    progress->Data.lastPlayedLevelIdx = choice.level;
    const SymbolProgress stoppedAt = progress->Data.StoppedAt(Game().Level().Letter());
    const bool continues = stoppedAt > SymbolProgress::Leaves;
    report->Set("level", choice.level + 1);
    report->Set("levelMode", Game().capitalization == Capitalization::Small ? "Additional" : "Main");
    report->Set("continues", continues);
    // A letter that stopped at Leaves or earlier counts as begun anew and reports 0; a later one
    // reports the number of its stage.
    report->Set("phaseContinues", continues ? int(stoppedAt) : 0);
    report->Reach("LetterChosen");
    report->Reach("LetterBegins");
    co_await Cover(1);

    Outcome outcome;
    for (const Step& step : StepsFrom(stoppedAt)) {
        report->Reach(step.moment);
        outcome = co_await PlayStage(step);
        // The cover closes before the break, so that a child who leaves also sees no change of
        // scene.
        co_await Cover(1);
        if (outcome.left) break;
    }
    co_return outcome;
}

// Goes round between the row and a single stage until back is pressed on the row; how a stage
// ended makes no difference here.
Task<> IntroLoop::RunLetterRow() {
    Visit& visit = Visit::Of(*this);
    while (true) {
        const Ref<StandaloneMapController> row = scenes->Load<StandaloneMapController>("Reading_4_0_StandaloneMapScene");
        // Progress stores a level index, while the row counts in alphabet order, hence the
        // conversion. ChooseInCatalog converts the other way.
        const int last = Game().config.AlphabetIdxByLevelIdx(progress->Data.LastPlayedStandalone(Game().catalogType));
        report->Reach("Map");
        report->Reach("SceneLoaded");
        report->Reach("GameName");
        Sounds::Of(*this).Play("music" + NameOf(StepOf(Game().catalogType).state));
        Reveal();
        const Task<int> choice = row->Choose(GetCatalogTitle(visit.Record(), Game().language), last);
        const std::optional<int> letter = co_await Unless(visit.NextBack(), choice);
        if (!letter) {
            report->Reach("ExitButton");
            co_return visit.Leave();
        }
        report->Reach("ActiveLevelTap");
        ChooseInCatalog(*letter);
        co_await Cover(0.4f);
        co_await PlayAlone();
        co_await Cover(1);
    }
}

// The number counts from 1: 3 picks alphabet index 2, while 0, -7 or, with 26 letters, 27 picks a
// random letter. Back during the celebration still reports success, as won is already set by then.
Task<> IntroLoop::RunMapLevel(int number) {
    const int letters = int(Game().config.alphabet.size());
    ChooseInCatalog(number >= 1 && number <= letters ? number - 1 : RandomInteger(0, letters));
    const Outcome outcome = co_await PlayAlone();
    if (outcome.left) co_await Cover(1);
    Visit::Of(*this).LeaveToMap(outcome.won);
}

Task<> IntroLoop::RunRide() {
    const Outcome outcome = co_await PlayAlone();
    co_await Cover(outcome.left ? 0.5f : 1);
    Visit::Of(*this).Leave(outcome.left ? WayOut::Recommend : WayOut::RecommendWithCatalog);
}

// Saves at once, before the stage starts, so the row opens at this letter next time even if the
// child leaves early. It needs a level for each letter of the alphabet, since value() throws
// without one.
void IntroLoop::ChooseInCatalog(int alphabetIdx) {
    const int level = Game().config.LevelOf(Game().config.alphabet[alphabetIdx]).value();
    Game().Select(level);
    progress->Data.LastPlayedStandalone(Game().catalogType) = level;
    progress->Save();
    report->Set("level", alphabetIdx);
    report->Reach("Level");
}

Task<IntroLoop::Outcome> IntroLoop::PlayAlone() {
    report->Reach("SceneLoaded");
    report->Reach("GameName");
    report->Reach("CatalogStage");
    return PlayStage(StepOf(Game().catalogType));
}

// The step is taken by value because the coroutine outlives the call: PlayAlone returns this task
// without awaiting it, and a reference could then dangle.
Task<IntroLoop::Outcome> IntroLoop::PlayStage(Step step) {
    Visit& visit = Visit::Of(*this);
    const Ref<Stage> stage = scenes->Load<Stage>(step.scene);
    const std::string music = "music" + NameOf(step.state);
    if (visit.Record().dev) AddSkipButton(*stage);
    Sounds::Of(*this).Play(music);
    Reveal();

    const Cancellation back = visit.NextBack();
    const bool played = co_await Unless(back, stage->Start(step)); // or else left, or skipped by a developer
    // Only the back button denies the win. A developer's skip stops the stage and makes played
    // false, yet counts as won and merely goes without the celebration.
    Outcome outcome{.won = !back.Cancelled()};
    // The win is counted and saved before the show, so leaving in the middle of it loses nothing.
    if (outcome.won) CountWin(step);
    if (played) co_await Unless(back, stage->Celebrate());
    outcome.left = back.Cancelled();
    stage->Stop();
    if (outcome.left && step.state != GameState::Minecart) report->Reach("ExitButton");
    // In the row of letters the same music belongs to the stage and the row, so it is left on
    // between them; the full game's map has its own.
    if (Game().IsFullGame()) Sounds::Of(*this).Stop(music);
    co_return outcome;
}

// Outside the full game a win never touches the letter's own progress: a ride saves what it has,
// and the other stages just report.
void IntroLoop::CountWin(const Step& step) {
    const bool ride = step.state == GameState::Minecart;
    report->Reach(ride ? "MinecartWon" : "StageDone");
    if (!Game().IsFullGame()) {
        report->Reach("GameEnd");
        if (!ride) return;
        report->Reach("Victory");
        return progress->Save();
    }
    if (step.state == GameState::Quiz) {
        report->Reach("GameEnd");
        // Finishing the letter changes the progress in memory, and the SaveStage below then writes
        // it together with the new stage in one save.
        progress->Data.FinishSelected(Game().config, Game().capitalization == Capitalization::Small);
    }
    if (step.state == GameState::Puzzle || step.state == GameState::Quiz) report->Reach("StageDone"); // these two count twice
    SaveStage(step.saved);
}

void IntroLoop::SaveStage(SymbolProgress stage) {
    progress->Data.symbolProgress[Game().Level().Letter()] = int(stage);
    progress->Save();
}

void IntroLoop::AddDeveloperButtons(MapController& map) {
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*map.object);
    buttons.unlockNext.Subscribe(map, [this, &map] {
        // Finishes the furthest letter as if it had been played, which is what unlocks the next.
        // The page is drawn again because the map still shows the old locks.
        Game().Select(progress->Data.maxLevelIdx);
        progress->Data.FinishSelected(Game().config, Game().capitalization == Capitalization::Small);
        progress->Save();
        map.ShowCurrentPage();
    });
    buttons.resetProgress.Subscribe(map, [this, &map] {
        progress->ResetData();
        // A reset leaves no entries that match this configuration, so the data is fitted again
        // before it is saved.
        progress->Data.FitTo(Game().config);
        progress->Save();
        map.ShowCurrentPage();
    });
}

void IntroLoop::AddSkipButton(Stage& stage) {
    stage.object->Add(GetScope().LoadTemplate("parts/SkipButton")).FindBelow<Button>()->clicked.Subscribe(stage, &Stage::Stop);
}

// The voice is stopped once the cover is closed, so a sentence may run on while it closes. The
// time has to be set before the closing begins.
Task<> IntroLoop::Cover(float seconds) {
    iris->closeTime = seconds;
    co_await scenes->Cover();
    Voice::Of(*this).Stop();
}

void IntroLoop::Reveal() {
    scenes->Uncover();
    // exchange returns the old value, so the start is reported with the first screen shown, be it
    // a map, a row or a stage, and not again.
    if (!std::exchange(started, true)) Visit::Of(*this).ReportStarted();
}

}
