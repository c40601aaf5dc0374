/*
 * Keeps the push service's record of this device in step with the account. Initialize has to come
 * first: it obtains the push token, without which Subscribe returns early. Each request is chained
 * to the one before it through `latest`. The last subscribed user and token are kept in the
 * preferences, so a repeat is recognised even after a restart.
 */
#include "app/push/RemotePushService.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Clock.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace app {

namespace {

constexpr char eventName[] = "Pelnor";
constexpr double tokenTimeout = 10;

void TellOfSubscription(const std::string& what, const PushSubscription& of) {
    Log(Format("[PushService.TrySubscribeToPushNotification] {0}. userId={1}, uuid={2}, device={3}", what, of.userId, of.uuid,
               of.deviceId));
}

}

RemotePushService::RemotePushService(FirebaseService& messaging, std::string appName, std::string serviceName,
                                     PelnorSender& sender, common::IAnalyticsDelegate& analytics)
    : messaging(messaging), appName(std::move(appName)), serviceName(std::move(serviceName)), sender(sender),
      analytics(analytics) {}

Task<bool> RemotePushService::Initialize(PushDeviceIds ids) {
    device = std::move(ids);
    // The order matters: the token is fetched only after the service has settled its status. The
    // answer about permission is not used, so a refusal does not stop the token from being
    // fetched.
    co_await messaging.Initialize();
    co_await messaging.RequestPermission();
    const Result<std::string> token = co_await FetchPushToken();
    analytics.LogEvent(eventName, {{"Action", "Initialized"},
                                   {"TokenResultSuccess", bool(token)},
                                   {"TokenResultError", token.Why()},
                                   {"AppName", appName},
                                   {"Uuid", device.uuid},
                                   {"DeviceId", device.deviceId}});
    Log(Format("[PushService.StartupParamsDelegateCallback]. PushTokenResult=[PushTokenResult] success={0}, error={1}, "
               "uuid={2}, device={3}",
               bool(token), token.Why(), device.uuid, device.deviceId));
    if (!token) Log("RemotePushService.Initialize: tokenResult error: " + token.Why());
    // From here on an empty string means that there is no token.
    pushToken = token.Or("");
    co_return bool(token);
}

Task<Result<std::string>> RemotePushService::FetchPushToken() {
    const Task<std::string> token = messaging.GetToken();
    // Ends with whichever comes first, the token or 10 seconds. Done() then tells which it was.
    co_await FirstOf(*this, token, Seconds(tokenTimeout));
    if (!token.Done()) co_return Failure{"timeout"};
    // GetToken answers with an empty string when the service is not available, and that becomes a
    // failure here.
    if (token.Answer().empty()) co_return Failure{"firebase token is null"};
    co_return token.Answer();
}

Task<> RemotePushService::TrySubscribeToPushNotification(const std::string& userId, const std::string& authToken) {
    // The old `latest` goes in as the task to wait for, and the new task takes its place. Three
    // quick calls thus form a chain in which each waits for the one before.
    return latest = Subscribe(latest, userId, authToken);
}

Task<> RemotePushService::UnsubscribeFromPushNotifications(const std::string& userId, const std::string& authToken) {
    return latest = Unsubscribe(latest, userId, authToken);
}

// The strings are taken by value, since the wait for `before` may outlast the caller's.
Task<> RemotePushService::Subscribe(Task<> before, std::string userId, std::string authToken) {
    Log("[PushService.TrySubscribeToPushNotification] userId=" + userId);
    co_await before;
    if (pushToken.empty()) co_return;
    // Compared after the wait, so that the outcome of the request before this one counts. User and
    // token must both match: a new token for the same user is sent again.
    if (Preferences::GetString(SUBSCRIBED_TOKEN_KEY) == pushToken && Preferences::GetString(SUBSCRIBED_USER_KEY) == userId)
        co_return;

    const PushSubscription subscription = For(userId, authToken);
    Report("Subscribe", subscription);
    TellOfSubscription("try _sender.SendSubscribe", subscription);
    const bool subscribed = co_await sender.SendSubscribe(subscription);
    Report("Subscribed", subscription, subscribed);
    if (!subscribed) co_return;
    TellOfSubscription("_sender.SendSubscribe success", subscription);
    // Written only after a success, so a failed attempt is made again at the next call.
    Preferences::SetString(SUBSCRIBED_USER_KEY, userId);
    // Stores the token that was sent, not the member, which another Initialize may have replaced
    // during the request.
    Preferences::SetString(SUBSCRIBED_TOKEN_KEY, subscription.pushToken);
}

Task<> RemotePushService::Unsubscribe(Task<> before, std::string userId, std::string authToken) {
    co_await before;
    const PushSubscription subscription = For(userId, authToken);
    Report("Unsubscribe", subscription);
    const bool unsubscribed = co_await sender.SendUnsubscribe(subscription);
    // Clearing the token is enough to let the same user subscribe again. After a failure it stays,
    // as the service may still hold the subscription.
    if (unsubscribed) Preferences::SetString(SUBSCRIBED_TOKEN_KEY, "");
    Report("Unsubscribed", subscription, unsubscribed);
}

PushSubscription RemotePushService::For(const std::string& userId, const std::string& authToken) const {
    // Without a uuid the user's id stands in: user "7" is sent as user=7 and uuid=7.
    return {serviceName, appName, userId, device.uuid.empty() ? userId : device.uuid, device.deviceId, authToken, pushToken};
}

void RemotePushService::Report(const char* action, const PushSubscription& subscription, std::optional<bool> success) const {
    common::EventParameters parameters{{"Action", action},
                                       {"AppName", appName},
                                       {"UserId", subscription.userId},
                                       {"Uuid", subscription.uuid},
                                       {"DeviceId", subscription.deviceId}};
    // Puts "Success" right behind "Action"; it is left out of events that announce an attempt.
    if (success) parameters.emplace(parameters.begin() + 1, "Success", *success);
    analytics.LogEvent(eventName, parameters);
}

}
