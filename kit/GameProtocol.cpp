#include "kit/GameProtocol.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "kit/ProtocolSession.h"

using namespace engine;

namespace kit::GameProtocol {

static ProtocolSession& Session() {
    return ProtocolSession::Current();
}

static bool CheckInitialized(const std::string& operation) {
    if (!Session().isInitialized) LogError("[GameProtocol." + operation + "] Try raise method before initialize");
    return Session().isInitialized;
}

static void RequireInitialized(const std::string& operation) {
    if (!CheckInitialized(operation)) throw common::Exception("Try raise " + operation + " method before initialize");
}

bool HasHost() {
    return bool(Session().platformMessageHandler);
}

void Initialize(InitializeCallback onGameInitialized) {
    Log("[integration][strategy] GameProtocol.Initialize");
    // Set before the host hears of it: a host that answers at once may already have ended this visit on return.
    if (std::exchange(Session().tryToInitialize, true)) return;
    Log("[integration][strategy] !tryToInitialize");
    Session().pending.Initialized = std::move(onGameInitialized);
    Session().isReady = true;
    Session().SendReadyIfBothAre();
}

void _raiseInitialized(const InitializeDto& dto) {
    Log("[integration][strategy] _raiseInitialize");
    Session().isInitialized = true;
    if (const InitializeCallback call = std::exchange(Session().pending.Initialized, nullptr)) call(dto, StartGame);
}

void StartGame() {
    Session().Send("game.bi.game_started");
    _OnCindralStarted.Raise();
}

void ExitGame() {
    Session().tryToInitialize = false;
    Session().Send("game.bi.exit_game");
    Session().Disconnect();
}

void ExitToMap(bool success) {
    Session().Send("game.bi.exit_in_map_from_game", {{"success", success ? "true" : "false"}});
}

void OnDestroy() {
    Session().tryToInitialize = false;
    Session().pending = {};
    Paused.UnsubscribeAll();
    UnPaused.UnsubscribeAll();
    OnGameContinued.UnsubscribeAll();
    MetaInfoReceived.UnsubscribeAll();
    OnCloseRecommendationScreenWithoutButton.UnsubscribeAll();
}

void LoadProgress(TextCallback onLoaded) {
    RequireInitialized("LoadProgress");
    Session().pending.ProgressLoaded = std::move(onLoaded);
    Session().Send("game.bi.load_progress");
    _LoadProgress.Raise();
}

void SaveProgress(const std::string& progress, Callback onSaved) {
    RequireInitialized("SaveProgress");
    Session().pending.ProgressSaved = std::move(onSaved);
    Session().Send("game.bi.save_progress", {{"progress", progress}});
    _SaveProgress.Raise(progress);
}

void MigrateProgress(const std::string& gameId, std::function<void(bool, const std::string&)> onComplete) {
    RequireInitialized("MigrateProgress");
    Session().pending.ProgressMigrated = std::move(onComplete);
    Session().Send("game.bi.migrate_progress", {{"oldGameId", gameId}});
    _MigrateProgress.Raise(gameId);
}

void UpdateDifficulty(const std::string& difficulty) {
    RequireInitialized("UpdateDifficulty");
    Session().Send("game.bi.update_difficulty", {{"difficulty", difficulty}});
}

void OnProgressChanged(int progress) {
    RequireInitialized("OnProgressChanged");
    Session().Send("game.bi.on_progress_changed", {{"progress", std::to_string(progress)}});
    _OnProgressChanged.Raise(progress);
}

void GameEnd() {
    RequireInitialized("GameEnd");
    _OnGameEnd.Raise();
}

void GetMetaInfo() {
    if (CheckInitialized("GetMetaInfo")) Session().Send("game.bi.get_meta_info");
}

void TakeGift() {
    if (CheckInitialized("TakeGift")) Session().Send("game.bi.on_take_gift");
}

void ResetAvailableGift() {
    if (CheckInitialized("ResetAvailableGift")) Session().Send("game.bi.reset_available_gift");
}

void UnlockNextGift() {
    if (CheckInitialized("UnlockNextGift")) Session().Send("game.bi.unlock_next_gift");
}

void SendAnalyticsEvent(const std::string& actionName, const Json& args) {
    const std::string parameters = args.Compact();
    Session().Send("game.bi.send_analytics_event", {{"eventName", actionName}, {"parameters", parameters}});
    _SendAnalytics.Raise(actionName, parameters);
}

void SetGameAnalyticsProperties(const Json& args, bool clear) {
    const std::string data = args.Compact();
    Session().Send("game.bi.set_analytics_properties", {{"data", data}, {"clear", int(clear)}});
    _SendAnalyticsData.Raise(data, clear);
}

void HideHTMLBackButton() {
    Session().Send("game.bi.hide_back_button");
}

void ShowConnectionErrorPopup() {
    Session().Send("game.bi.show_connection_error_popup");
}

void ShowRecommendWithCatalogBtn() {
    Session().Send("game.bi.show_recommend_with_catalog_btn");
}

void ShowRecommendWithoutCatalogBtn() {
    Session().Send("game.bi.show_recommend_without_catalog_btn");
}

void LaunchGame(const std::string& gameId, const std::string& configUrl, const Json& gameParams) {
    Session().Send("catalog.w.launch_game", {{"gameId", gameId}, {"configUrl", configUrl}, {"gameParams", gameParams}});
}

void CustomMessage(const std::string& message) {
    if (HasHost() && !Session().swallowing) Session().platformMessageHandler->HandleMessage(message);
}

}
