/*
 * Sends subscriptions to the push service as POST requests. The two public methods differ only in
 * path and query, and both end in SendPelnorRequest, which does the logging, the sending and the
 * retries. The answer is a plain bool, so the reason for a failure is found only in the log.
 */
#include "app/push/PelnorSender.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Clock.h"
#include "engine/network/Http.h"
#include "engine/network/Url.h"

using namespace engine;

namespace app {

namespace {

constexpr int attempts = 3;
constexpr double pauseBetweenAttempts = 0.5, timeout = 100;

void Tell(LogLevel level, const std::string& text) {
    Log(level, "PelnorSender.SendPelnorRequest " + text);
}

// Each value is percent-encoded, so that an "&" or "=" inside it cannot split the query.
std::string Query(const PushSubscription& of) {
    return Format("?service={0}&app_name={1}&platform=android&user={2}&uuid={3}", PercentEncode(of.service),
                  PercentEncode(of.appName), PercentEncode(of.userId), PercentEncode(of.uuid));
}

}

Task<bool> PelnorSender::SendSubscribe(const PushSubscription& subscription) {
    return SendPelnorRequest("/v2/subscribe/app" + Query(subscription) + "&device=" + PercentEncode(subscription.deviceId),
                             subscription);
}

Task<bool> PelnorSender::SendUnsubscribe(const PushSubscription& subscription) {
    return SendPelnorRequest("/v2/unsubscribe/app" + Query(subscription), subscription);
}

// Takes both by value, because the coroutine goes on after the caller's objects may be gone.
Task<bool> PelnorSender::SendPelnorRequest(std::string path, PushSubscription subscription) {
    // The path can be logged because the two tokens travel elsewhere, in the header and the body.
    Tell(LogLevel::Note, "(" + path + ")");
    if (subscription.pushToken.empty()) Tell(LogLevel::Warning, "Firebase push token is not set. Request will fail");
    if (subscription.authToken.empty()) Tell(LogLevel::Warning, "Mirosk OAuth token is not set. Request will fail");
    const HttpRequest request{
        .method = "POST",
        .url = host + path,
        .headers = {{"Authorization", "OAuth " + subscription.authToken}, {"Content-Type", "application/x-www-form-urlencoded"}},
        .body = "push_token=" + PercentEncode(subscription.pushToken),
        .timeout = timeout,
        .proxy = proxy,
        .followsRedirects = false}; // a hotel's login page would pass for a subscription

    // `left` runs 2, 1, 0, with a pause after the first two failures only. Every answer but 200 is
    // tried again, including those that a repeat is unlikely to change.
    for (int left = attempts - 1;; --left) {
        const HttpResponse response = co_await SendHttpAsync(request);
        if (response.Arrived() && response.status == 200) {
            Tell(LogLevel::Note, "response: " + response.body);
            co_return true;
        }
        Tell(LogLevel::Warning, response.Arrived()
                                    ? Format("failed with status code {0}. Response: {1}.", response.status, response.body)
                                    : "exception: " + response.Error() + ". Will Retry");
        if (left == 0) co_return false;
        Tell(LogLevel::Note, Format("Will retry {0} more times", left));
        co_await Seconds(pauseBetweenAttempts);
    }
}

}
