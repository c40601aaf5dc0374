/*
 * Carries a remote push from the controller to those who listen for it. The listener subscribes
 * when it is built, flattens each raw message into MessageData, logs it and raises it again, all
 * within the controller's own call.
 */
#include "app/reminders/RemoteMessages.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

FbCloudMessagingController& FbCloudMessagingController::Instance() {
    // Built at the first call; the language makes that safe when several threads arrive together.
    static FbCloudMessagingController controller;
    return controller;
}

MessagesListener::MessageData MessagesListener::MessageData::Parse(const RemoteMessage& message) {
    const auto value = [&](const char* key) { return DictUtils::SafeGet(message.Data, key); };
    // Filled by position, so the values must follow the order of the members in MessageData. Most
    // are strings, and a swap would still compile.
    return {!message.HasNotification, value("trigger"),  value("loc_key"), value("type"),
            value("push_id"),         message.MessageId, message.Data};
}

std::string MessagesListener::MessageData::ToString() const {
    return Format("IsSilent={0}; Trigger={1}; LocKey={2}; Type={3}; PushId={4}; RawData={5}", IsSilent, Trigger, LocKey, Type,
                  PushId, DictUtils::AsString(RawData));
}

MessagesListener::MessagesListener() {
    subscription = FbCloudMessagingController::Instance().MessageReceived.Subscribe([this](const RemoteMessage& message) {
        const MessageData data = MessageData::Parse(message);
        DebugTarv::Log(DebugTag::Client, Format("MessagesListener.OnFirebaseMessageReceived: {0}", data));
        NotificationReceived.Raise(data);
    });
}

}
