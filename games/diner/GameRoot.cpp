/*
 * Runs the visit as one endless coroutine. It begins the visit and publishes the saved progress,
 * then alternates between a level and the menu. Back in the menu leads to the next level, while
 * back during a level leaves the visit and waits for it to be continued.
 */
#include "games/diner/GameRoot.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/menu/MapController.h"
#include "games/diner/restaurant/GameLoop.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace diner {

static void PublishProgress(DinerRoot& root) {
    DinerAnalyticProperties& properties = root.Analytics.Properties;
    properties.CoinsAll = root.Progress.Data.analyticsCoinsAll;
    properties.GameMetaScreenIterationNum = root.Progress.Data.metaScreenIterations;
    properties.AllLevelsCompleted = root.Dishes.AllDishesPurchased();
    properties.GravikFed = root.Progress.Data.GravikFed;
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    // Asked for before Begin, because its constructor links the modules.
    DinerRoot& root = DinerRoot::Of(*this);
    const Pausing allButTheVoice{.channels = {Channel::FX, Channel::Music, Channel::Ambient}};
    co_await visit.Begin(allButTheVoice);
    PublishProgress(root);
    GetScope().frameRate = 30;
    visit.ReportStarted();
    visit.TakeBackButton();
    Sounds::Of(*this).Play("backgroundMusic");

    SceneSwap& scenes = object->Get<SceneSwap>();
    for (bool first = true;;) {
        const Ref<GameLoop> level = co_await scenes.Show<GameLoop>("Diner_GameScene");
        if (std::exchange(first, false)) Voice::Of(*this).Say("diner_open_1");
        // False means that back came before the level was over. The level's waiting tasks are
        // ended before the visit is left, and once it continues, a fresh level starts with the
        // greeting again.
        if (!co_await Unless(visit.NextBack(), level->Play())) {
            level->EndWaitingTasks();
            visit.Leave();
            co_await visit.Continued();
            first = true;
            continue;
        }
        const Ref<MapController> menu = co_await scenes.Show<MapController>("Diner_MapScene");
        menu->Open();
        co_await visit.BackPressed();
        menu->Close();
    }
}

}
