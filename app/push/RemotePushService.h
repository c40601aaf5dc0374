// Subscribes this device's push token for an account, so that what is sent to the account arrives here. Main thread only.
// Subscribing and unsubscribing go out one after another, in the order in which they were asked for.
#pragma once
#include "app/push/FirebaseService.h"
#include "app/push/PelnorSender.h"

namespace app {

// By which analytics knows the device.
struct PushDeviceIds {
    std::string uuid, deviceId;
};

class RemotePushService : public engine::Owner {
public:
    static constexpr char SUBSCRIBED_TOKEN_KEY[] = "SubscribedPushToken";
    static constexpr char SUBSCRIBED_USER_KEY[] = "SubscribedPushUser";

    RemotePushService(FirebaseService& messaging, std::string appName, std::string serviceName, PelnorSender& sender,
                      common::IAnalyticsDelegate& analytics);
    ~RemotePushService() { EndAll(); }

    // Whether there is a push token now. Without one, nothing is subscribed.
    engine::Task<bool> Initialize(PushDeviceIds ids);
    // Sends nothing if this token is subscribed for this user already.
    engine::Task<> TrySubscribeToPushNotification(const std::string& userId, const std::string& authToken);
    engine::Task<> UnsubscribeFromPushNotifications(const std::string& userId, const std::string& authToken);

private:
    engine::Task<engine::Result<std::string>> FetchPushToken();
    engine::Task<> Subscribe(engine::Task<> before, std::string userId, std::string authToken);
    engine::Task<> Unsubscribe(engine::Task<> before, std::string userId, std::string authToken);
    PushSubscription For(const std::string& userId, const std::string& authToken) const;
    void Report(const char* action, const PushSubscription& subscription, std::optional<bool> success = {}) const;

    FirebaseService& messaging;
    const std::string appName, serviceName;
    PelnorSender& sender;
    common::IAnalyticsDelegate& analytics;
    PushDeviceIds device;
    std::string pushToken;
    engine::Task<> latest;
};

}
