/*
 * Turns each command of the session loop into work: CarryOut picks the case, and Handle puts an
 * analytics entry before and after it. A launch goes to a runner held in `running`; when the loop
 * moves on, LeaveGame shifts that runner to `left`, where it waits until EndLeftGames destroys it
 * around a change of scene. Outcomes travel back to the loop as messages, or through LaunchFailed
 * when a linked launch comes to nothing. RunCatalog and GetCatalogCamera get defaults here and can
 * be replaced after construction.
 */
#include "app/hosting/GameIteratorManager.h"
#include "app/data/DataRepository.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameHosting.h"
#include "app/hosting/builtin/BuildInGameRunner.h"
#include "app/hosting/minigames/MiniGameRunner.h"
#include "app/hosting/webgames/WebGlGameRunner.h"
#include "app/loop/AppAnalytics.h"
#include "app/loop/session/ForcedRun.h"
#include "app/loop/session/GameIterator.h"
#include "app/loop/session/TempMemento.h"
#include "app/messages/Loops.h"
#include "app/messages/services/CommonServices.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/reminders/NotificationManager.h"
#include "app/scenes/SceneController.h"
#include "app/sound/AudioSystem.h"
#include "app/ui/screens/UIManager.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// The account is not given here, so the session's default initializer takes whoever plays at this
// moment.
template <class Load> GameSession SessionFor(const Load& load) {
    return {load.gameId, load.configUrl, load.gameParams};
}

void RotateToMiniGame(const std::string& gameId) {
    const bool horizontal = GameHelper::IsWebGlGameHorizontal(gameId);
    UIManager::Instance->RotateScreen(horizontal ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait, {}, true);
}

// A missing record counts as not seen. The exchange yields the old flag while setting the new one,
// so the record is saved the first time and later calls write nothing.
void NoteThatCatalogWasSeen() {
    DataRepository records;
    auto record = records.GetDataById<InCatalogUserData>(DataContainersId::SawCatalog);
    if (!record) record = std::make_shared<InCatalogUserData>();
    if (!std::exchange(record->SawCatalog, true)) records.SaveDataById(DataContainersId::SawCatalog, record);
}

// A refused launch ends here as a warning; other kinds of exception pass on to the caller.
void LaunchFromLink(const CatalogLaunchGameMessage& launch) {
    try {
        TileCatalogService::HandleLaunchGame(launch, nullptr);
    } catch (const ArgumentException& refusal) {
        DebugTarv::LogWarning(DebugTag::Critical, "[GameIteratorManager] a link leads nowhere: " + refusal.Message());
    }
}

}

GameIteratorManager::GameIteratorManager(GameHosting& hosting, GameIterator& loop) : hosting(hosting), loop(loop) {
    RunCatalog = [](GameConnectionStatus) {
        return SceneController::Instance->SimpleLoadSceneAsync(GameScene::CindralTileCatalog);
    };
    // Looked up at each call rather than kept, so that the answer fits the scenes loaded by then.
    GetCatalogCamera = [] { return AllScenes().FindBelow<Camera>(); };
    RestartContainer::Register(this);
    // Handle takes its own copy of the command, because it can stay suspended after this event's
    // reference is gone.
    loop.OnCommand.Subscribe(*this, [this](const mvu::Cmd& command, const mvu::Msgs&) { Handle(command); });
    SceneController::Instance->TargetSceneLoaded.Subscribe(*this, &GameIteratorManager::EndLeftGames);
    SceneController::Instance->TargetSceneActivated.Subscribe(*this, &GameIteratorManager::EndLeftGames);
    Engine::Current().focusChanged.Subscribe(*this, [this](bool) {
        if (running) CindralMessagesBroadcaster::Instance().SyncGamePause();
    });
}

GameIteratorManager::~GameIteratorManager() {
    EndAll();
}

// The loop hears of the restart last, when `running` is already empty.
void GameIteratorManager::Restart() {
    EndWaitingTasks();
    LeaveGame();
    loop.msgs.fullRestart();
}

// The end entry is written once CarryOut's task is done; for a launch that spans the runner's
// Start, loading included. An exception from CarryOut skips it.
Task<> GameIteratorManager::Handle(mvu::Cmd command) {
    const auto start = std::chrono::steady_clock::now();
    AppAnalytics::LogEventCommandStart(command.ToString());
    co_await CarryOut(command);
    AppAnalytics::LogEventCommandEnd(command.ToString(), AppAnalytics::DurationSince(start));
}

// A plain function, not a coroutine: launches return the runner's task for Handle to wait on,
// while the other cases fall out of the switch to Ready and count as done at once.
Task<> GameIteratorManager::CarryOut(const mvu::Cmd& command) {
    using Cmd = mvu::Cmd;
    using enum Cmd::Case;
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    switch (command.Kind()) {
    case LoadMiniGame: return Launch(std::make_unique<MiniGameRunner>(hosting, command.As<Cmd::LoadMiniGame>()->gameType));
    case LoadBuildInGame:
        return Launch(std::make_unique<BuildInGameRunner>(hosting, SessionFor(*command.As<Cmd::LoadBuildInGame>())));
    case LoadWebGlGame:
        return Launch(std::make_unique<WebGlGameRunner>(hosting, SessionFor(*command.As<Cmd::LoadWebGlGame>()), false));
    case LoadWebGlGameFromGame:
        return Launch(std::make_unique<WebGlGameRunner>(hosting, SessionFor(*command.As<Cmd::LoadWebGlGameFromGame>()), true));
    // `using enum` brings in enumerators that share their names with methods and functions, hence
    // `this->` here and `app::` further down.
    case ShowCatalog: this->ShowCatalog(command.As<Cmd::ShowCatalog>()->status); break;
    case RotateToCatalog: this->RotateToCatalog(); break;
    case RotateToMiniGame: app::RotateToMiniGame(command.As<Cmd::RotateToMiniGame>()->gameId); break;
    case FetchWebGlGameStatuses: hosting.statuses.RequestStatusesOnStart(); break;
    case DownloadWebGlGame: hosting.downloader.DownloadIfNotCached(command.As<Cmd::DownloadWebGlGame>()->gameId); break;
    case TakeAudioSystemSnapshot: audio->TakeSnapshot(); break;
    case ClearAudioSystemBefforeLastSnapshot: audio->ClearBeforeLastSnapshot(); break;
    case PlayerSawCatalog: NoteThatCatalogWasSeen(); break;
    case GameRunned:
        if (NotificationManager::Instance) NotificationManager::Instance->GameRunned();
        break;
    case HandleForceRunGameCommand: RunLinkedGame(command.As<Cmd::HandleForceRunGameCommand>()->command); break;
    case HideTimerWidget: Loops::App().hideTimerWidget(); break;
    }
    return Ready();
}

// The earlier runner must be left before `running` is overwritten, as the assignment would
// otherwise destroy it and end its scope at once. With A running and B launched, A moves to `left`
// and B starts while A still exists.
Task<> GameIteratorManager::Launch(std::unique_ptr<GameRunner> runner) {
    LeaveGame();
    running = std::move(runner);
    return running->Start();
}

// The runner is moved before Leave is called, so `running` is already null if Leave leads back
// here. Without a running game nothing happens.
void GameIteratorManager::LeaveGame() {
    if (running) left.emplace_back(std::move(running))->Leave();
}

void GameIteratorManager::EndLeftGames() {
    left.clear();
}

// The connection status is read in the callback, when the turn has completed, not when the command
// arrives.
void GameIteratorManager::RotateToCatalog() {
    LeaveGame();
    mvu::TempMemento::ResetLaunchMapMessage(); // a link may start a game before the catalog shows, and that is not the map's
    UIManager::Instance->RotateScreen(ScreenOrientation::LandscapeLeft,
                                      [this] { loop.msgs.rotatingForCatalogCompleted(hosting.connection.Status()); });
}

// If RunCatalog yields false, nothing is announced. The loop may have moved on during the wait, so
// its model is checked before the widget is shown.
Task<> GameIteratorManager::ShowCatalog(GameConnectionStatus status) {
    if (!co_await RunCatalog(status)) co_return;
    Loops::App().tileCatalogInitialized();
    if (loop.Model().Is<mvu::Model::OnCatalog>()) Loops::App().showTimerWidget(GetCatalogCamera());
}

// A refusal caught in LaunchFromLink does not itself raise LaunchFailed; that depends on what
// HandleForceRunGameCommand returns.
void GameIteratorManager::RunLinkedGame(const std::string& command) {
    const ForcedRun run{Loops::App(), loop, LaunchFromLink};
    if (!run.HandleForceRunGameCommand(command, hosting.connection.Status())) LaunchFailed.Raise();
}

}
