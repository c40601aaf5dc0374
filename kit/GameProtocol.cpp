/*
 * The game's end of the protocol: turns its calls into messages to the host and keeps the state of
 * the visit in ProtocolSession. A visit begins with Initialize, becomes initialized when the
 * host's record reaches _raiseInitialized, and ends with ExitGame. Requests that expect an answer
 * leave their callback in the session's pending set, and CindralBridge calls it when the host
 * replies. Many calls also raise an event whose name begins with an underscore, for listeners
 * within the program.
 */
#include "kit/GameProtocol.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "kit/MessageIds.h"
#include "kit/ProtocolSession.h"

using namespace engine;

namespace kit::GameProtocol {

static ProtocolSession& Session() {
    return ProtocolSession::Current();
}

// Two degrees of strictness rest on this: the meta info and gift calls are logged and skipped when
// they come too early, while those that use RequireInitialized throw.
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
    // Stored before readiness is announced, since the host may answer within that call. A repeated
    // Initialize has already returned above, and its callback is dropped.
    Session().pending.Initialized = std::move(onGameInitialized);
    Session().isReady = true;
    Session().SendReadyIfBothAre();
}

void _raiseInitialized(const InitializeDto& dto) {
    Log("[integration][strategy] _raiseInitialize");
    // Set before the callback, so that the game can already load its progress in it.
    Session().isInitialized = true;
    // Taken out of the session, so a second record does not start the game again. StartGame is
    // handed over for the game to call when it is ready to be shown.
    if (const InitializeCallback call = std::exchange(Session().pending.Initialized, nullptr)) call(dto, StartGame);
}

void StartGame() {
    Session().Send(MessageId::GameStarted);
    _OnCindralStarted.Raise();
}

void ExitGame() {
    // Cleared first, so that a new Initialize is let through even if it comes while the host
    // handles the exit.
    Session().tryToInitialize = false;
    // Has to go out before Disconnect, while the session still has its host.
    Session().Send(MessageId::ExitGame);
    Session().Disconnect();
}

void ExitToMap(bool success) {
    // The flag travels as the text "true" or "false", not as a JSON boolean. Unlike ExitGame, this
    // does not disconnect.
    Session().Send(MessageId::ExitInMapFromGame, {{"success", success ? "true" : "false"}});
}

void OnDestroy() {
    Session().tryToInitialize = false;
    // Answers that arrive later find no callback and do nothing.
    Session().pending = {};
    Paused.UnsubscribeAll();
    UnPaused.UnsubscribeAll();
    OnGameContinued.UnsubscribeAll();
    MetaInfoReceived.UnsubscribeAll();
    // The events that begin with an underscore are not touched here and keep their subscribers.
    OnCloseRecommendationScreenWithoutButton.UnsubscribeAll();
}

void LoadProgress(TextCallback onLoaded) {
    RequireInitialized("LoadProgress");
    // Stored before sending, as a host may answer within Send. There is one place for each kind of
    // request, so a second load before the answer replaces the first callback, which is then not
    // called.
    Session().pending.ProgressLoaded = std::move(onLoaded);
    Session().Send(MessageId::LoadProgress);
    _LoadProgress.Raise();
}

void SaveProgress(const std::string& progress, Callback onSaved) {
    RequireInitialized("SaveProgress");
    Session().pending.ProgressSaved = std::move(onSaved);
    // The record goes as a text inside the message, not as nested JSON.
    Session().Send(MessageId::SaveProgress, {{"progress", progress}});
    _SaveProgress.Raise(progress);
}

void MigrateProgress(const std::string& gameId, std::function<void(bool, const std::string&)> onComplete) {
    RequireInitialized("MigrateProgress");
    Session().pending.ProgressMigrated = std::move(onComplete);
    Session().Send(MessageId::MigrateProgress, {{"oldGameId", gameId}});
    _MigrateProgress.Raise(gameId);
}

void UpdateDifficulty(const std::string& difficulty) {
    RequireInitialized("UpdateDifficulty");
    Session().Send(MessageId::UpdateDifficulty, {{"difficulty", difficulty}});
}

void OnProgressChanged(int progress) {
    RequireInitialized("OnProgressChanged");
    Session().Send(MessageId::OnProgressChanged, {{"progress", std::to_string(progress)}});
    _OnProgressChanged.Raise(progress);
}

void GameEnd() {
    RequireInitialized("GameEnd");
    // Only raises the event; no message goes to the host.
    _OnGameEnd.Raise();
}

void GetMetaInfo() {
    // The answer comes through CindralBridge::META_INFO_RECEIVED as the MetaInfoReceived event, so
    // subscribe before asking.
    if (CheckInitialized("GetMetaInfo")) Session().Send(MessageId::GetMetaInfo);
}

void TakeGift() {
    if (CheckInitialized("TakeGift")) Session().Send(MessageId::OnTakeGift);
}

void ResetAvailableGift() {
    if (CheckInitialized("ResetAvailableGift")) Session().Send(MessageId::ResetAvailableGift);
}

void UnlockNextGift() {
    if (CheckInitialized("UnlockNextGift")) Session().Send(MessageId::UnlockNextGift);
}

// Not tied to the handshake, so events may be reported before it. The parameters go as compact
// JSON text, in the message and in the event alike.
void SendAnalyticsEvent(const std::string& actionName, const Json& args) {
    const std::string parameters = args.Compact();
    Session().Send(MessageId::SendAnalyticsEvent, {{"eventName", actionName}, {"parameters", parameters}});
    _SendAnalytics.Raise(actionName, parameters);
}

void SetGameAnalyticsProperties(const Json& args, bool clear) {
    const std::string data = args.Compact();
    // The flag becomes 0 or 1 in the message: unsetting "Screen" sends a data text of
    // {"Screen":null} with clear 1.
    Session().Send(MessageId::SetAnalyticsProperties, {{"data", data}, {"clear", int(clear)}});
    _SendAnalyticsData.Raise(data, clear);
}

void HideHTMLBackButton() {
    Session().Send(MessageId::HideBackButton);
}

void ShowConnectionErrorPopup() {
    Session().Send(MessageId::ShowConnectionErrorPopup);
}

void ShowRecommendWithCatalogBtn() {
    Session().Send(MessageId::ShowRecommendWithCatalogBtn);
}

void ShowRecommendWithoutCatalogBtn() {
    Session().Send(MessageId::ShowRecommendWithoutCatalogBtn);
}

void LaunchGame(const std::string& gameId, const std::string& configUrl, const Json& gameParams) {
    // Here gameParams is nested as JSON, unlike the analytics calls, which send theirs as text.
    Session().Send(MessageId::LaunchGame, {{"gameId", gameId}, {"configUrl", configUrl}, {"gameParams", gameParams}});
}

void CustomMessage(const std::string& message) {
    // The text goes to the handler as it is, past Session().Send, so the host and the swallowing
    // flag have to be checked here.
    if (HasHost() && !Session().swallowing) Session().platformMessageHandler->HandleMessage(message);
}

}
