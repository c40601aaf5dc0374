/*
 * Leads a level from the close view of the dust to the win. Created sets the scene while the
 * content loads, Play runs the level and waits for the win, and Celebrate follows it with the
 * content that Play handed to the show. Both the sponge and the spiders report changes of the dust
 * to UpdateProgress, which decides when enough is clean.
 */
#include "games/mirror/level/MainGameManager.h"
#include "engine/scene/Settings.h"
#include "games/mirror/CameraZoom.h"
#include "games/mirror/level/EnemiesManager.h"
#include "games/mirror/level/Sponge.h"
#include "games/mirror/level/WinShow.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace mirror {

void MainGameManager::Settings(SettingList& list) {
    list("dust", dust)("sponge", sponge)("enemies", enemies)("show", show)("hand", hand)("handWay", handWay);
    list("resolutionX", resolutionX)("resolutionY", resolutionY);
}

void MainGameManager::Created() {
    CameraZoom::Main().Set(0.3f);
    dust->Startup(resolutionX, resolutionY);
    // No wiping before StartGame, while the content loads and the spiders come down.
    sponge->SetEnabled(false);
}

Task<> MainGameManager::Play(LevelPointCfg point, LevelConfig level, LocationContent content) {
    config = level;
    show->SetContent(std::move(content));
    Sounds::Of(*this).Play("levelStart");
    co_await CameraZoom::Main().ZoomOnTarget(1, {}, 0.5f);

    Report::Of(*this).Reach("GameStart");
    co_await enemies->Descend(config.EnemiesCount);
    if (point.IntroSoundIndex >= 0) Voice::Of(*this).Say("intro_" + std::to_string(point.IntroSoundIndex));
    if (point.LevelIndex == 0) hand->Drag(handWay);
    StartGame();

    // StartGame only sets things going; the wait ends when UpdateProgress completes this.
    co_await clean;
    Report::Of(*this).Reach("GameEnd");
    sponge->SetEnabled(false);
}

void MainGameManager::StartGame() {
    Report::Of(*this).Reach("Playing");
    Sounds::Of(*this).Play("startLevel");
    sponge->SetEnabled(true);
    // Subscribed before the spiders start, so that no dust they throw is missed.
    sponge->wiped.Subscribe(*this, &MainGameManager::UpdateProgress);
    enemies->threwDust.Subscribe(*this, &MainGameManager::UpdateProgress);
    enemies->Startup(*dust, config);
}

void MainGameManager::UpdateProgress() {
    constexpr std::pair<float, const char*> stages[] = {{0.3f, "FirstSuccess"}, {0.7f, "NearTheEnd"}};
    // Spiders may still throw dust after the win, which must neither report nor complete anything
    // again.
    if (clean.Done()) return;
    hand->Hide();
    Report::Of(*this).Reach("FirstAction");
    const float cleaned = 1 - dust->SolidShare();
    // At most one stage a call: a jump from 0.2 to 0.75 reports the first now and leaves the
    // second to the next change. The count doesn't go back, so dust thrown on the glass repeats no
    // stage.
    if (stagesPassed < std::size(stages) && cleaned > stages[stagesPassed].first)
        Report::Of(*this).Reach(stages[stagesPassed++].second);
    if (cleaned > config.MinCleanArea) clean.Complete();
}

Task<> MainGameManager::Celebrate() {
    // The spiders find no more dust under them, and leave.
    dust->ExecuteClip(ClipShape{}.At({}, 100), ClipType::Sub);
    dust->shown = false;
    return show->Play();
}

}
