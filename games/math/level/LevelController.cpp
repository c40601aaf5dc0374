/*
 * Runs the stages in sequence, but holds back the show of each one until the next stage with work
 * is about to begin. Play therefore ends at the last move of the level, and the caller gets what
 * is left by calling Show. The stages all point to the one context kept here.
 */
#include "games/math/level/LevelController.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/math/level/ConstructorStage.h"
#include "games/math/level/FrameController.h"
#include "games/shared/sound/Voice.h"

using namespace engine;

namespace math {

void LevelController::Settings(SettingList& list) {
    list("minigameSequence", minigameSequence)("constructor", constructor)("frame", frame);
    list("developerPanel", developerPanel)("levelIdText", levelIdText);
    list.Operation("CompleteLevel", [this] { skipped.Raise(0); });
    list.Operation("CompleteFiveLevels", [this] { skipped.Raise(5); });
}

Task<> LevelController::Play(LevelContext given) {
    context = std::move(given);
    // Must come before the loop below: the mini-games count their rounds through this pointer when
    // HasWork is asked.
    for (const Ref<Stage>& stage : minigameSequence) stage->context = &context;
    constructor->LoadConfig();
    frame->InitialConfigure(context.Config.CountAllStages(), constructor->GetFirefliesColors());

    for (const Ref<Stage> stage : minigameSequence) {
        if (!stage->HasWork()) continue;
        co_await Show();
        co_await stage->Play();
        toShow = stage;
        if (constructor->IsComplete()) break;
    }
}

Task<> LevelController::Show() {
    // `toShow` is emptied before the show starts, so no show is played twice; with none pending
    // the task is done at once.
    return toShow ? std::exchange(toShow, nullptr)->Show() : Ready();
}

void LevelController::Stop() {
    EndWaitingTasks();
    for (const Ref<Stage>& stage : minigameSequence) stage->Stop();
    shared::Voice::Of(*this).Stop();
}

void LevelController::ShowDeveloperPanel(int levelIndex) {
    developerPanel->SetActive(true);
    levelIdText->text = "Current level id " + std::to_string(levelIndex + 1);
}

}
