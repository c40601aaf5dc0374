/*
 * Takes the calls that the host makes and turns them into what the game waits for. Answers to a
 * request go to the one callback kept for it in the session, while unasked news such as a pause is
 * raised as a GameProtocol event. The requests themselves start in GameProtocol, which shares the
 * same ProtocolSession.
 */
#include "kit/CindralBridge.h"
#include "common/CommonComponents.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Components.h"
#include "engine/storage/JsonRecord.h"
#include "kit/LocalJsonLoader.h"
#include "kit/MessageIds.h"
#include "kit/ProtocolSession.h"

using namespace engine;

namespace kit {

static ProtocolSession& Session() {
    return ProtocolSession::Current();
}

// Taken out first: the callback may ask again, and that request must keep its own.
template <class Call, class... Answers> static void Answer(Call& pending, const Answers&... answers) {
    // Without a pending request nothing happens, so a second answer to the same request is
    // dropped.
    if (const Call call = std::exchange(pending, nullptr)) call(answers...);
}

// In place of the text, which may hold the account's token and address.
static std::string Outline(const std::string& message) {
    return Format("{0} ({1} characters)", Json::Parse(message).Or({})["m"].AsText(), CharacterCount(message));
}

void CindralBridge::RegisterMessageHandler(Ref<IPlatformMessageHandler> handler) {
    // Dereferenced for its name before it is stored, so the handler must refer to a living host.
    const IPlatformMessageHandler& host = *handler;
    Log("[CindralBridge] RegisterMessageHandler: " + NameOf(typeid(host)));
    Session().platformMessageHandler = handler;
    if (Session().isReady) Log("[CindralBridge] isReady: " + NameOf(typeid(host)));
    // GameProtocol::Initialize ends with the same call, so host and game may come in either order.
    Session().SendReadyIfBothAre();
}

void CindralBridge::SwallowMessages() {
    Session().swallowing = true;
}

void CindralBridge::__ReceiveMessage(const std::string& message) {
    Log("__ReceiveMessage: " + Outline(message));
}

void CindralBridge::INITIALIZE(const std::string& args) {
    Log("INITIALIZE: " + Outline(args));
    try {
        // Runs the game's own callback before it returns, so GameInitialized below goes out only
        // once the game has taken the record without throwing. A game that hides its splash screen
        // within that callback sends GameStarted before GameInitialized.
        GameProtocol::_raiseInitialized(LocalJsonLoader::LoadFromAsset<InitializeDto>(args));
    } catch (const std::exception& error) {
        LogError(Format("[CindralBridge.INITIALIZE] Error on try deserialize: {0}. Exception: {1}", Outline(args), error.what()));
        // The host has to hear of the failure too; passing it on also skips GameInitialized.
        throw;
    }
    Session().Send(MessageId::GameInitialized);
}

std::string CindralBridge::PeekStartRecord() {
    return Session().platformMessageHandler->StartRecord();
}

void CindralBridge::PAUSE() {
    GameProtocol::Paused.Raise();
}

void CindralBridge::UNPAUSE() {
    GameProtocol::UnPaused.Raise();
}

void CindralBridge::PROGRESS_LOADED(const std::string& progress) {
    Answer(Session().pending.ProgressLoaded, progress);
}

void CindralBridge::PROGRESS_SAVED() {
    Answer(Session().pending.ProgressSaved);
}

void CindralBridge::PROGRESS_MIGRATED(bool migrated, const std::string& progress) {
    Answer(Session().pending.ProgressMigrated, migrated, progress);
}

void CindralBridge::META_INFO_RECEIVED(const std::string& args) {
    // Empty args count as a MetaInfo with default values, not as an error.
    const Result<MetaInfo> info = args.empty() ? MetaInfo{} : FromJsonText<MetaInfo>(args);
    if (!info) LogError(Format("[CindralBridge.META_INFO_RECEIVED] Error on try parse: {0}. Exception: {1}", args, info.Why()));
    // Raised even when the text could not be read, then with default values, so that listeners
    // waiting for an answer still get one.
    GameProtocol::MetaInfoReceived.Raise(info.Or({}));
}

// Args are a JSON object of texts. Unreadable args throw, a missing "type" is passed over
// silently, and an unknown type is logged; in none of these cases is the event raised.
void CindralBridge::CONTINUE_GAME(const std::string& args) {
    const auto values = FromJsonText<std::map<std::string, std::string>>(args);
    if (!values) {
        LogError(Format("[CindralBridge.CONTINUE_GAME] Error on try parse: {0}. Exception: {1}", args, values.Why()));
        throw common::Exception("JsonException", values.Why());
    }
    if (!values->contains("type")) return;
    const std::string& type = values->at("type");
    const auto number = ParseInt(type);
    // The type may be a number or a name. A text such as "2" is cast to the enum and turned into
    // its name first, so both kinds pass the same FromName lookup.
    if (const auto action = FromName<ContinueGameAction>(number ? NameOf(ContinueGameAction(*number)) : type))
        return GameProtocol::OnGameContinued.Raise(*action);
    LogError("[GameProtocol._raiseContinueGame] value of the CONTINUE_GAME parameter cannot be parsed into an enum element of "
             "type ContinueGameAction. action = " +
             type);
}

void CindralBridge::CLOSE_RECOMMENDATION_SCREEN_WITHOUT_BUTTON() {
    GameProtocol::OnCloseRecommendationScreenWithoutButton.Raise();
}

void CindralBridge::Destroyed() {
    // GameProtocol::ExitGame disconnects as well, so after an exit this can be the second call.
    Session().Disconnect();
}

void AddKitComponents(Components& components) {
    common::AddCommonComponents(components);
    components.Add<CindralBridge>();
}

}
