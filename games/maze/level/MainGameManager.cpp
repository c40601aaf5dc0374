/*
 * Runs a level as one chain of tasks. Startup must come first, since it stores the data from which
 * Play builds each round. A round goes from maze and opening scene over the camera's preview to
 * free play, where PlayUntilVerdict watches two things: the player's state, which ends the round,
 * and the queue of triggers, which interrupts it with presentations. A state other than Win leads
 * through Lose to a fresh round. Celebrate is a separate step for the caller, after Play has given
 * the stars.
 */
#include "games/maze/level/MainGameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Drawable.h"
#include "games/maze/level/BackGroundObjectsGenerator.h"
#include "games/maze/level/ClickHandler.h"
#include "games/maze/level/CutScenes.h"
#include "games/maze/level/MazeCamera.h"
#include "games/maze/level/ObjectGenerator.h"
#include "games/maze/level/PlayerCharacter.h"
#include "games/maze/level/TutorialHints.h"
#include "games/maze/level/TutorialManager.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace maze {

void MainGameManager::Settings(SettingList& list) {
    list("maze", maze)("player", player)("clickHandler", clickHandler)("camera", camera)("cutScenes", cutScenes);
    list("backGroundFish", backGroundFish)("triggers", triggers)("hints", hints);
    list("finalBubbles", finalBubbles)("finalFirework", finalFirework)("water", water)("waterTints", waterTints);
}

void MainGameManager::Startup(SceneSwap& cover, const Config& settings, const LevelPointCfg& point, const Labyrinth& labyrinth) {
    scenes = cover;
    config = settings;
    cfg = point;
    level = labyrinth;
    Visit::Of(*this).BackButton()->SetActive(false);
    ReportStars(0);
    // The tint is multiplied into the layers, so it belongs here and not in CreateMaze: done anew
    // each round it would pile up, as 0.5 taken twice leaves 0.25.
    const Color tint = InTurn(*this, waterTints, cfg.levelIndex);
    for (const Ref<Drawable>& layer : water) layer->color = layer->color * tint;
}

Task<int> MainGameManager::Play() {
    while (true) {
        CreateMaze();
        co_await ShowStartCutScene();
        if (cfg.IsTutorial()) Voice::Of(*this).Say("intro");
        co_await camera->PreviewScene(level.previewPath);
        StartGame();
        co_await PlayUntilVerdict();
        if (player->GetState() == PlayerCharacter::State::Win) break;
        co_await Lose();
    }
    constexpr int tutorialStars = 3;
    // The tutorial reports and gives three stars, however many the player has picked up.
    if (cfg.IsTutorial()) ReportStars(tutorialStars);
    co_return cfg.IsTutorial() ? tutorialStars : player->StarsCount();
}

void MainGameManager::CreateMaze() {
    // After a loss the whirlpool scene is still up beneath the cover, so it goes at once, without
    // a fade.
    cutScenes->Hide(0);
    // The camera waits where the preview will begin, or at the player if there is no preview.
    camera->Startup(config.camera, level.previewPath.empty() ? level.player : level.previewPath.front().at);
    maze->SpawnLabyrinth(level, cfg.FishSkin());
    triggers->Lay(level.triggers);
    player->Startup(config.player, level.player, level.target);
    Report::Of(*this).Reach("MazeBuilt");
}

Task<> MainGameManager::ShowStartCutScene() {
    // The cover starts to lift before the scene is chosen, so that the scene plays while it opens.
    // Awaiting it at the end matters for Skip, where nothing else would hold the level back until
    // the screen is clear.
    const Task<> uncovered = scenes->Uncover();
    switch (cfg.startScene) {
    case StartScenePlayStatus::PlayOctopus: co_await cutScenes->ShowOctopus(cfg.FishSkin()); break;
    case StartScenePlayStatus::PlayMaelstrom: co_await cutScenes->ShowMaelstrom(); break;
    case StartScenePlayStatus::Skip: break;
    default:
        LogWarning(Format("[CommonGameManager.ShowStartCutScene] unhandled cfg.StartScenePlayStatus: {0}", int(cfg.startScene)));
    }
    co_await uncovered;
    cutScenes->Hide(0.4f);
}

void MainGameManager::StartGame() {
    backGroundFish->StartTimer();
    // Whirlpools begin their cycles only now, so none of their time passes during the films.
    maze->Wake();
    Report::Of(*this).Reach("Playing");
    camera->FollowThePlayer();
    player->StartMove();
    clickHandler->StartHandlingInput();
    if (cfg.IsTutorial()) hints->Teach(level.goToPoints);
    else Visit::Of(*this).BackButton()->SetActive(true);
}

// A verdict that falls during a presentation waits for its end, and none begins after it.
Task<> MainGameManager::PlayUntilVerdict() {
    while (true) {
        // Wakes for a verdict or for a queued trigger. The verdict is tested first, so triggers
        // still in the queue are then dropped.
        co_await Until([this] { return !player->Swimming() || !triggers->toPresent.empty(); });
        if (!player->Swimming()) break;
        const TutorialTrigger trigger = triggers->toPresent.front();
        triggers->toPresent.pop_front();
        co_await PreviewTrigger(trigger);
    }
    hints->Stop();
}

Task<> MainGameManager::PreviewTrigger(TutorialTrigger trigger) {
    static constexpr const char* voices[] = {"evileater_presentation", "door_presentation", "flow_presentation"};
    // The action is used as the index, so its values must keep this order: 0 for the eater, 1 for
    // the door, 2 for the current.
    Voice::Of(*this).Say(voices[trigger.action]);
    clickHandler->StopHandlingInput();
    camera->Focus(trigger.at);
    camera->ZoomIn(2);
    // The zoom of two seconds runs within these four, which leaves two for a still look. With the
    // way out, input rests for six seconds.
    co_await Seconds(4);
    co_await camera->ZoomOut(2);
    camera->FollowThePlayer();
    // The maze does not stop during a presentation, so the swimmer may have been caught meanwhile;
    // input must then stay off.
    if (player->Swimming()) clickHandler->StartHandlingInput();
}

Task<> MainGameManager::Lose() {
    co_await player->Swallowed();
    co_await Blackout();
    Voice::Of(*this).Say("try_again");
    // Not awaited, so that the film is already running as the screen opens. The second blackout
    // leaves the screen covered, as the next round expects.
    scenes->Uncover();
    co_await cutScenes->ShowMaelstrom();
    co_await Blackout();
}

Task<> MainGameManager::Blackout() {
    Sounds::Of(*this).Play("labirint_final1");
    return scenes->Cover();
}

Task<> MainGameManager::Celebrate() {
    camera->Focus(Between(player->object->position, level.target, 0.5f));
    camera->ZoomIn(1);
    // With a "Finish" of 3 seconds, half is 1.5: the firework comes at 1.5, the tutorial's bubbles
    // at 2.5, and the wait below lasts until 4 or until the voice is done, whichever is later. The
    // ambience stops a second after that.
    const float half = maze->target->Hide() / 2;
    co_await Seconds(half);

    const Task<> thanks = Voice::Of(*this).Say("fish_is_free");
    Report::Of(*this).Reach("Victory");
    object->Add(finalFirework, level.target);
    Sounds::Of(*this).Play("labirint_finalpops");
    co_await Seconds(1);
    if (cfg.IsTutorial()) {
        Sounds::Of(*this).Play("labirint_final2");
        finalBubbles->SetActive(true);
    }
    co_await AllOf(*this, Seconds(half), thanks);
    co_await Seconds(1);
    Sounds::Of(*this).Stop("labirint_ambient");
}

void MainGameManager::Stop() {
    // Must come before the player is made idle: an idle player no longer swims, which a waiting
    // PlayUntilVerdict would take for a verdict, and Play would go on to Lose.
    EndWaitingTasks();
    hints->Stop();
    player->Idle();
    Voice::Of(*this).Stop();
}

void MainGameManager::ReportStars(int count) {
    Report::Of(*this).Set("stars", count);
    Report::Of(*this).Reach("Stars");
}

}
