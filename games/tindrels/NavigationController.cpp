/*
 * Plays the stages in a loop. Run picks the stage at CurrentStage and hands it to PlayCutscene or
 * PlayMap, and the outcome tells whether to go on, to step over the stage or to leave. Whoever
 * finishes a stage calls Advance before returning Passed, so Run itself advances past invalid ones
 * only. Screens change through SetState alone, and UnlessBack lets the back button cut a wait
 * short. Initialize has to come before Run or TryLevel, since both need the progress it stores.
 */
#include "games/tindrels/NavigationController.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/view/CameraFit.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace shared;

namespace tindrels {

static constexpr float victoryAnimationDuration = 4, encouragementChance = 0.1f;

// The pairs have a direction: Victory to Cutscene closes the doors, Cutscene to Map does not.
static bool NeedsDoors(State from, State to) {
    using enum State;
    constexpr std::pair<State, State> changes[] = {
        {Game, Map}, {Map, Game}, {Victory, Map}, {Victory, Cutscene}, {Cutscene, Game}};
    return std::ranges::count(changes, std::pair(from, to)) > 0;
}

void NavigationController::Settings(SettingList& list) {
    list("map", map)("gameScreen", gameScreen)("game", gameTemplate)("cutscene", cutscene)("victory", victory)("end", end);
    list("doors", doors)("fit", fit)("screens", screens)("levelUnits", levelUnits);
}

void NavigationController::Initialize(PlayerProgress& given, GameConfig stages) {
    progress = &given;
    config = std::move(stages);
    fit->fitted.Subscribe(*this, &NavigationController::SizeUnits);
    ShowScreens();
}

Task<> NavigationController::Run() {
    // Two stages that both turn out invalid end the loop after the second, as 2 < 2 fails. Without
    // this count, a list with nothing playable would go round forever. An empty list skips the
    // loop altogether.
    for (std::size_t invalidInARow = 0; invalidInARow < config.Stages.size();) {
        const StageConfig stage = config.Stages[progress->Data.CurrentStage];
        Report::Of(*this).Set("loop", stage.Cycle);
        Outcome outcome = Outcome::Invalid;
        if (ToLower(stage.Type) == "cutscene") outcome = co_await PlayCutscene(stage);
        else if (ToLower(stage.Type) == "map") outcome = co_await PlayMap(stage);

        if (outcome == Outcome::Left) co_return;
        invalidInARow = outcome == Outcome::Invalid ? invalidInARow + 1 : 0;
        if (outcome == Outcome::Passed) continue;
        co_await SetState(State::Error);
        if (Advance()) ReportPlaythrough();
    }
    co_await Visit::Of(*this).BackPressed(); // no stage has anything to play
}

// Skipped or watched, the comic passes its stage by the one Advance below. After the last stage
// the end screen follows, and Run then begins again at stage 0 unless back was pressed there.
Task<NavigationController::Outcome> NavigationController::PlayCutscene(StageConfig stage) {
    Report& report = Report::Of(*this);
    co_await SetState(State::Cutscene);
    report.Reach("CutsceneStart");
    if (!co_await UnlessBack(cutscene->Play(stage.Id))) {
        report.Reach("CutsceneSkip");
        cutscene->Skip();
    }
    if (!Advance()) co_return Outcome::Passed;
    ReportPlaythrough();
    co_await SetState(State::End);
    co_return co_await UnlessBack(end->Play()) ? Outcome::Passed : Outcome::Left;
}

Task<NavigationController::Outcome> NavigationController::PlayMap(StageConfig stage) {
    Report& report = Report::Of(*this);
    std::optional<int> repaired;
    // Coming back from a level that was left does not announce the map again; entering the stage
    // or winning a level does.
    for (bool announce = true;;) {
        co_await SetState(State::Map);
        // Still set from the stage before, so the first map of a visit reports no GameLoopStart.
        if (std::exchange(stageWon, false)) report.Reach("GameLoopStart");
        if (announce) report.Reach("GameMetaScreenStart");
        if (!map->Initialize(stage.Objects, progress->Data, repaired)) co_return Outcome::Invalid;
        const Task<MapObjectConfig> choice = map->Choose();
        // The task stays in choice because its answer is read below, once it is known to have
        // finished.
        if (!co_await UnlessBack(choice)) co_return Outcome::Left;

        const MapObjectConfig device = choice.Answer();
        report.Set("level", device.Level);
        report.Set("point", device.MapSlot);
        report.Reach("PointStart");
        if (!std::exchange(progress->Data.MapTutorialCompleted, true)) progress->Save();
        const bool won = announce = co_await PlayLevel(stage, device);
        repaired = won ? std::optional(device.Level) : std::nullopt;
        if (!won) continue;

        report.Reach("GameEnd");
        if (stageWon) report.Reach("GameLoopEnd");
        if (std::exchange(playthroughWon, false)) ReportPlaythrough();
        co_await SetState(State::Victory);
        if (!co_await UnlessBack(victory->Play(device))) victory->EndWaitingTasks();
        if (stageWon) co_return Outcome::Passed;
    }
}

// By the time this returns true, progress may already stand at the next stage. PlayMap goes on
// with its own copy of the old one for the reports and the victory screen.
Task<bool> NavigationController::PlayLevel(StageConfig stage, MapObjectConfig device) {
    co_await SetState(State::Game);
    Report::Of(*this).Reach("LevelStart");
    StartLevel(device.Level);
    if (!co_await UnlessBack(game->Completed())) {
        game->Stop();
        Report::Of(*this).Reach("ExitToGameMetaScreen");
        co_return false;
    }
    // The win is saved before its show, which back only cuts short.
    PlayerProgressData& data = progress->Data;
    // Added before the check below, so that the device just mended counts. With levels 1 to 4 in a
    // stage and 1, 2 and 3 played, adding "4" makes the stage won.
    data.PlayedLevels.push_back(std::to_string(device.Level));
    data.GameplayTutorialCompleted = true;
    stageWon = std::ranges::all_of(stage.Objects, [&](const MapObjectConfig& one) { return data.Played(one); });
    // Advance saves too, so both branches store the win. PlayMap reports the finished playthrough
    // later, after GameEnd.
    if (stageWon) playthroughWon = Advance();
    else progress->Save();
    co_await Unless(Visit::Of(*this).NextBack(), RealSeconds(victoryAnimationDuration)); // also while the game is paused
    co_return true;
}

// Call it after SetState(State::Game), because ShowScreens destroys whatever hangs under
// gameScreen. The tutorial is on until a first level has been won.
void NavigationController::StartLevel(int number) {
    game = gameScreen->Add(gameTemplate);
    game->connected.Subscribe(*this, &NavigationController::Encourage);
    game->Initialize(number, !progress->Data.GameplayTutorialCompleted);
}

void NavigationController::Encourage() {
    // The first connection since this controller was made is praised for certain, later ones about
    // one time in ten.
    if (!std::exchange(encouraged, true) || kit::GameUtils::Chance(encouragementChance))
        Voice::Of(*this).Say("levelEncourage", Busy::Skip);
}

bool NavigationController::Advance() {
    const bool wasLast = progress->Data.Advance(config);
    progress->Save();
    return wasLast;
}

void NavigationController::ReportPlaythrough() {
    Report::Of(*this).Set("completions", progress->Data.GameCompletions);
    Report::Of(*this).Reach("GameCompleted");
}

// Error returns early: the sounds and the screen stay as they were, and only the stored state
// changes. No pair in NeedsDoors starts from Error, so the next screen comes without doors.
Task<> NavigationController::SetState(State next) {
    Log(Format("Navigation.SetState: new: {0}, old: {1}", NameOf(next), NameOf(state)));
    const State old = std::exchange(state, next);
    if (next == State::Error) co_return Report::Of(*this).Reach("GameError");
    Sounds& sounds = Sounds::Of(*this);
    if (next == State::Map) sounds.Play("city");
    else sounds.Stop("city");

    if (doors && NeedsDoors(old, next)) {
        Report::Of(*this).Reach("TransitionStart");
        // Doors still opening from the last change must finish before they close again. The new
        // opening is stored instead of awaited, so the screens are swapped straight away and
        // UnlessBack can wait for it.
        co_await doorsOpening;
        co_await doors->Close();
        doorsOpening = doors->Open();
    } else sounds.Play(next == State::Victory ? "finalScreen" : "transition");
    ShowScreens();
}

void NavigationController::ShowScreens() {
    using enum State;
    map->Clear();
    gameScreen->DestroyChildren();
    map->object->SetActive(state == Map || state == Cutscene || state == End);
    cutscene->object->SetActive(state == Cutscene);
    victory->object->SetActive(state == Victory);
    end->object->SetActive(state == End);
    SizeUnits();
}

// The picture stays as it is. But a node catches a finger from half a unit away, and fingers are small and miss.
void NavigationController::SizeUnits() {
    // If levelUnits were 0.5, the camera's size and the scale of the screens would both be halved,
    // which keeps their proportion. This also runs when the fit changes, so the size is worked out
    // from SizeAt and not from the last result.
    const float share = state == State::Game ? levelUnits : 1;
    Camera& camera = fit->object->Get<Camera>();
    camera.size = fit->SizeAt(camera.Aspect()) * share;
    screens->scale = Vector::Both(share);
}

// NextBack is asked for after the doors have opened, so a press while they move neither skips nor
// leaves anything.
Task<bool> NavigationController::UnlessBack(Task<> task) {
    co_await doorsOpening;
    co_return co_await Unless(Visit::Of(*this).NextBack(), task);
}

// Nothing here waits for the level to be completed, so a win is neither saved nor advances the
// stage.
Task<> NavigationController::TryLevel(int number) {
    co_await SetState(State::Game);
    StartLevel(number);
    co_await Visit::Of(*this).BackPressed();
}

void NavigationController::FinishCurrentLevel() {
    if (game) game->Finish();
}

}
