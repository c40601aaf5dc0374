/*
 * Brings a web game onto the screen by doing two things side by side: loading the scene that holds
 * the web view, and preparing the game's files. Run awaits the files first, sets filesAreReady,
 * then awaits the scene and starts the page in its view. A game started from another one uses the
 * view it finds and loads a scene only if there is none.
 */
#include "app/hosting/webgames/WebGlGameRunner.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/content/ContentStore.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameHosting.h"
#include "app/hosting/webgames/WebGlGameWebViewController.h"
#include "app/messages/Loops.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/scenes/SceneController.h"

using namespace engine;

namespace app {

Task<> WebGlGameRunner::Run() {
    if (fromGame) {
        view = AllScenes().FindBelow<WebGlGameWebViewController>();
        ShowBackButton([this] { Abandon(); }); // at once: games that start each other on and on leave no other time for it
    }
    // The task is already running from here on and is awaited only further down, so the scene
    // loads while the files are fetched.
    const Task<> scene = view ? Ready() : LoadScene();
    const bool offline = hosting.connection.Status() == GameConnectionStatus::Offline;
    const std::optional<VersionNumber> version = co_await hosting.downloader.PrepareGameBundleForLaunch(session.gameId, offline);
    if (!version) throw std::runtime_error("the game '" + session.gameId + "' cannot be had");
    co_await hosting.wrapper.Require();
    // This must precede the await below: the scene waits for this flag, and in the other order
    // each would wait for the other.
    filesAreReady = true;
    co_await scene;

    ActivityBlockerAnalyticsEvents::Scene = "Game";
    view->Run(session, version->ToString(), hosting.wrapper.JsText);
    // The view can vanish while the page loads, so its loss ends the wait too.
    co_await Until([this] { return !view || view->IsPageLoaded(); });
    if (!view) co_return;
    ShowBackButton([] { Loops::Session().backButtonPressed(); });
    view->KeepOnTop(BackButton());
}

Task<> WebGlGameRunner::LoadScene() {
    SceneController& scenes = *SceneController::Instance;
    const Completion<> loaded;
    // The subscription comes before the scene is asked for, so its arrival cannot be missed; other
    // scenes that arrive do not count.
    const Subscription waiting = scenes.TargetSceneLoaded.Subscribe([&] {
        if (scenes.CurrentScene() == GameScene::WebGL) Completion(loaded).Complete();
    });
    scenes.GoToWebGlGame(GameScene::WebGL);
    // A runner that has gone counts as ready, or the scene would wait for a flag that nobody can
    // set any more.
    scenes.AddWaitCondition([self = Ref(*this)] { return !self || self->filesAreReady; });
    co_await loaded;
    view = AllScenes().FindBelow<WebGlGameWebViewController>();
}

void WebGlGameRunner::OnLeft() {
    SceneController::Instance->AbortLoading();
    if (view) view->Hide();
}

void WebGlGameRunner::Abandon() {
    const WebClientHelper::Status download =
        hosting.content.client.DownloadingFiles()[GameHelper::GetDownloadUrlByGameId(session.gameId)];
    Loops::Session().backButtonPressed();
    // Only a press during a download is reported as a cancelled load.
    if (!download) return;
    const std::chrono::duration<double> passed = DateTime::UtcNow() - beginLoadTime;
    // The time is rounded to tenths: 12.34 seconds become 123.4, then 123, and are sent as 12.3.
    WebGlGameAnalytic::Event.Raise("WebGameLoadCancelled", {{"Reason", "CindralClientBackButton"},
                                                            {"SecondsPassed", std::nearbyint(passed.count() * 10) / 10},
                                                            {"PercentLoaded", download->Percentage()}});
}

}
