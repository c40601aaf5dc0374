// The way of remote pushes into the app. No messaging service feeds the controller yet; all behind it stands ready.
#pragma once
#include "common/collections/DictUtils.h"
#include "engine/flow/SharedEvent.h"

namespace app {

class FirebaseService;

// As the messaging service delivers it.
struct RemoteMessage {
    std::string MessageId;
    common::NameValueCollection Data;
    bool HasNotification = false;
};

class FbCloudMessagingController {
public:
    static FbCloudMessagingController& Instance();

    // Any thread may raise these.
    engine::SharedEvent<const std::string&> TokenReceived;
    engine::SharedEvent<const RemoteMessage&> MessageReceived;

    void Init(FirebaseService* messagingService) { service = messagingService; }
    FirebaseService* Service() const { return service; }

private:
    FirebaseService* service = nullptr;
};

// Tells analytics of each push, which shows that the app is still installed.
class MessagesListener {
public:
    struct MessageData {
        static MessageData Parse(const RemoteMessage& message);
        std::string ToString() const;

        bool IsSilent = false;
        std::string Trigger, LocKey, Type, PushId, MessageId;
        common::NameValueCollection RawData;
    };

    MessagesListener();

    // On the thread that delivered the message.
    engine::SharedEvent<const MessageData&> NotificationReceived;

private:
    engine::SharedSubscription subscription;
};

}
