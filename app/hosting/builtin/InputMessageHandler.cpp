/*
 * Carries messages between a built-in game and the app. What the game sends is read, passed
 * through Dispatch and offered to the common services and to one special service, which hands it
 * back to the Handle methods here. Answers return through SendCindralMsg, which turns them into
 * calls on the bridge. Initialize has to come first, as it supplies the session, the saver and the
 * services, and Join then connects the bridge. After OnGameEnd there is no bridge for answers, and
 * messages that need the screen are dropped, while progress and analytics still pass.
 */
#include "app/hosting/builtin/InputMessageHandler.h"
#include "app/backend/PersistedResponses.h"
#include "app/gifts/MetaGameController.h"
#include "app/loop/session/TempMemento.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/Loops.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"
#include "kit/InitializeDto.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

template <class... Kinds> bool IsAnyOf(const MessageBase& message) {
    return (message.Is<Kinds>() || ...);
}

bool AsksForRecommendations(const MessageBase& message) {
    return IsAnyOf<ShowRecommendationScreenWithCatalogButtonIncomingMessage,
                   ShowRecommendationScreenWithoutCatalogButtonIncomingMessage>(message);
}

// What would disturb whatever follows the game.
bool NeedsTheScreen(const MessageBase& message) {
    return AsksForRecommendations(message) ||
           IsAnyOf<ExitFromBuildInGameIncomingMessage, ExitInMapFromGameIncomingMessage, LaunchGameMessage,
                   HideBackButtonIncomingMessage, ShowConnectionErrorPopupIncomingMessage, PlaySoundMessage>(message);
}

// Takes an object or null. Other JSON, such as [1], is logged like broken text and replaced by an
// empty value, so the event it came with still goes out.
Json ObjectIn(const std::string& text) {
    const Result<Json> json = Json::Parse(text);
    if (json && (json->IsObject() || json->IsNull())) return *json;
    DebugTarv::LogErrorFormat(DebugTag::Client, "[SpecialInputMessageHandler.HandleWebViewMsg] cannot deserialize {0}. {1}", text,
                              json.Why());
    return {};
}

// The loop for the app hears how the level ended before the session is told to go back.
void ExitGame(bool levelComplete) {
    Loops::App().exitFromGame(levelComplete);
    Loops::Session().backButtonPressed();
}

}

// With "success" set to "true", params [{"a":1}] become [{"a":1},{"success":"true"}], while an
// existing {"success":"false"} is changed where it stands. If several entries have the name, each
// gets the value. A message that cannot be read is logged and returned unchanged.
std::string InjectInParams(const std::string& msgString, const std::string& name, const Json& value) {
    Result<CatalogLaunchGameMessage> launch = FromJsonText<CatalogLaunchGameMessage>(msgString);
    if (!launch) {
        DebugTarv::LogError(DebugTag::Client, "[SpecialInputMessageHandler.InjectInParams] " + launch.Why());
        return msgString;
    }
    // This list is worked on apart from the message, so it has to be set back into gameParams
    // below.
    Json::List params = launch->gameParams["params"].Items();
    const auto has = [&](const Json& param) { return param.FindExact(name) != nullptr; };
    if (std::ranges::none_of(params, has)) params.push_back(Json::Members{{name, value}});
    for (Json& param : params)
        if (has(param)) param.Set(name, value);
    launch->gameParams.Set("params", params);
    return ToJsonText(*launch);
}

// The service for the messages that only built-in games send.
struct InputMessageHandler::SpecialInputMessageHandler : ServiceBase {
    // The cast holds because only InputMessageHandler puts this service into a list, its own, and
    // offers the messages with itself as the view.
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply&) override {
        auto& game = static_cast<InputMessageHandler&>(view);
        // The first method that returns true ends the search. HandleProgress comes first and calls
        // GoOn on the session even for messages it does not take.
        return game.HandleProgress(message) || game.HandleAnalytics(message) || game.HandleGifts(message) ||
               game.HandleScreens(message);
    }
};

void InputMessageHandler::Initialize(GameSession launch, WebGlGameDataSaver& store) {
    session = std::move(launch);
    // Only a pointer is kept, so the saver must outlive this handler. It is null before this call,
    // and HandleProgress uses it unchecked.
    saver = &store;
    // Reads the session, so it has to follow the move above; the parameter is empty by then.
    launched.StartUp(session);
    services = ServiceBase::CommonServices();
    services.push_back(std::make_shared<SpecialInputMessageHandler>());
    CindralMessagesBroadcaster::Instance().AddWebView(this);
}

void InputMessageHandler::Join(kit::CindralBridge& gameBridge) {
    // Set before registering, because the game may send its first messages from within that call,
    // and their answers need the bridge.
    bridge = gameBridge;
    gameBridge.RegisterMessageHandler(*this);
    RepeatPause();
}

// A pause that began while the game was loading was told to nobody.
void InputMessageHandler::RepeatPause() {
    if (bridge && CindralMessagesBroadcaster::ShouldPause()) bridge->PAUSE();
}

void InputMessageHandler::OnGameEnd() {
    bridge = nullptr;
    over = true;
}

void InputMessageHandler::HandleMessage(const std::string& message) {
    // A message that cannot be read is dropped without an answer.
    if (const auto read = MessageBase::Deserialize(message)) Dispatch(*read);
}

std::string InputMessageHandler::StartRecord() {
    return InitializeRecord::For(*this).Serialize();
}

void InputMessageHandler::Dispatch(const MessageBase& message) {
    if (over && NeedsTheScreen(message)) return;
    // A service may end the game while it handles the message, so "over" is looked at again
    // afterwards.
    OfferToServices(services, *this, message, Replies());
    // For a launch the game has covered its screen, and takes no more touches. This one has led nowhere.
    if (!over && message.Is<LaunchGameMessage>()) Loops::Session().backButtonPressed();
}

// An answer may be ready only after the game's scope has gone. The Ref is tested when the answer
// comes, so a late one is dropped instead of reaching a dead handler.
Reply InputMessageHandler::Replies() {
    return [self = Ref(*this)](const CindralMessage& answer) {
        if (self) self->SendCindralMsg(answer);
    };
}

// Kinds without a branch here are logged and go no further. In a PauseGameMessage, "active" speaks
// of the game and not of the pause: true calls UNPAUSE, false calls PAUSE.
void InputMessageHandler::SendCindralMsg(const CindralMessage& message) {
    if (!bridge) return DebugTarv::LogWarning(DebugTag::Client, "[BuildInGameWrapper.SendMessage] bridge is null");
    DebugTarv::Log(DebugTag::Client, "[InputMessageHandler.Messages] Cindral->" + SenderName() + ": " + message.ForLog());
    if (message.Is<LcInitializeMessage>()) {
        bridge->INITIALIZE(message.Serialize());
        RepeatPause(); // a game may begin to listen only now
    } else if (const auto* loaded = message.As<LoadedProgressMessage>()) bridge->PROGRESS_LOADED(loaded->progress);
    else if (message.Is<SavedProgressMessage>()) bridge->PROGRESS_SAVED();
    else if (const auto* moved = message.As<MigratedProgressMessage>())
        bridge->PROGRESS_MIGRATED(moved->migrated, moved->progress);
    else if (const auto* pause = message.As<PauseGameMessage>()) pause->active ? bridge->UNPAUSE() : bridge->PAUSE();
}

bool InputMessageHandler::HandleProgress(const MessageBase& message) {
    // Runs before the kind of message is known, so also for analytics, gifts and screens.
    session.GoOn(*saver);
    if (message.Is<LoadBuildInGameProgressIncomingMessage>()) LoadAndReply(*saver, session, Replies());
    else if (const auto* save = message.As<SaveBuildInGameProgressIncomingMessage>())
        SaveAndReply(*saver, session, save->progress, Replies());
    else if (const auto* migrate = message.As<MigrateBuildInGameProgressIncomingMessage>())
        MigrateAndReply(*saver, session, migrate->oldGameId, Replies());
    else if (const auto* update = message.As<UpdateGameDifficultyMessage>()) UpdateGameDifficulty(update->difficulty);
    else return false;
    return true;
}

void InputMessageHandler::UpdateGameDifficulty(const std::string& difficulty) const {
    if (CheckWarning(difficulty.empty(), "difficulty is null or empty string")) return;
    // A negative account id is stored as 0, so -1 and 0 share one entry. It is saved for the
    // account that launched the game, but the running app is told only if that account is still
    // the current one.
    PersistedResponses::SaveDifficultyOfGame(std::max<std::int64_t>(session.accountId, 0), session.gameId, difficulty,
                                             Loops::Global());
    if (session.accountId == GameSession::CurrentAccount()) Loops::App().updateGameDifficulty(session.gameId, difficulty);
}

bool InputMessageHandler::HandleAnalytics(const MessageBase& message) {
    if (const auto* event = message.As<SendBuildInGameAnalyticsEventIncomingMessage>()) {
        SendContentGameEvent(event->eventName, ObjectIn(event->parameters));
    } else if (const auto* properties = message.As<SetBuildInGameAnalyticsEventPropertiesIncomingMessage>()) {
        // Only the number 1 clears the earlier properties; another value adds to them.
        launched.SetAnalyticsProperties(ObjectIn(properties->data), properties->clear == 1);
    } else if (message.Is<GameStartedMessage>()) {
        // Goes before the event, so that "Start" already reports GameStarted as true and counts
        // its play time from now.
        launched.OnGameStarted();
        SendContentGameEvent("Start");
    } else if (message.Is<GameInitializedMessage>()) {
        MetaGameController::Instance().GameLaunched(launched.ExtendedId());
        SendContentGameEvent("Initialize");
    } else return false;
    return true;
}

void InputMessageHandler::SendContentGameEvent(const std::string& action, const Json& parameters) {
    // Goes through Dispatch again, now as a general analytics message. HandleAnalytics does not
    // take that kind, so this cannot go round in circles, and it still passes after the game's
    // end.
    Dispatch(SendAnalyticsEventIncomingMessage("Content-Game", launched.EventData(action, parameters).Entries()));
}

// The chain returns false only for a message that is none of the four kinds. A request for the
// meta info counts as handled even without a bridge, when there is nobody to answer.
bool InputMessageHandler::HandleGifts(const MessageBase& message) {
    MetaGameController& gifts = MetaGameController::Instance();
    if (message.Is<GameTakeGiftMessage>()) gifts.TakeGift();
    else if (message.Is<ResetAvailableGift>()) gifts.ResetAvailableGift();
    else if (message.Is<UnlockNextGift>()) gifts.UnlockNextGift();
    else if (!message.Is<GameGetMetaInfoMessage>()) return false;
    else if (bridge) bridge->META_INFO_RECEIVED(ToJsonText(kit::MetaInfo{gifts.AvailableGift(), gifts.GetCollectedGifts()}));
    return true;
}

// The two events are raised for whoever launched the game, as only the runner can reach the back
// button and the popup. A wish for recommendations simply leaves the game.
bool InputMessageHandler::HandleScreens(const MessageBase& message) {
    if (message.Is<HideBackButtonIncomingMessage>()) HideBackButtonAsked.Raise();
    else if (message.Is<ShowConnectionErrorPopupIncomingMessage>()) ConnectionErrorPopupAsked.Raise();
    else if (AsksForRecommendations(message)) Loops::Session().backButtonPressed();
    else if (const auto* exit = message.As<ExitFromBuildInGameIncomingMessage>()) ExitGame(exit->levelComplete);
    else if (const auto* toMap = message.As<ExitInMapFromGameIncomingMessage>()) ExitToMap(toMap->success);
    else return false;
    return true;
}

void InputMessageHandler::ExitToMap(bool success) {
    // Without a stored map message this is an ordinary exit. Otherwise the result is written into
    // its params, and the message is handled as if the game had sent it, which starts the way back
    // to the map.
    const std::string map = mvu::TempMemento::GetLaunchMapMessage();
    if (IsBlank(map)) ExitGame(success);
    else HandleMessage(InjectInParams(map, "success", success ? "true" : "false"));
}

}
