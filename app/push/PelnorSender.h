// The HTTP client of the push service. Each request is tried three times, and succeeds only with the answer 200.
#pragma once
#include "engine/flow/Task.h"
#include <string>

namespace app {

struct PushSubscription {
    std::string service, appName, userId, uuid, deviceId;
    std::string authToken, pushToken; // never logged
};

class PelnorSender : public engine::Owner {
public:
    PelnorSender(std::string host, std::optional<std::string> proxy) : host(std::move(host)), proxy(std::move(proxy)) {}

    engine::Task<bool> SendSubscribe(const PushSubscription& subscription);
    engine::Task<bool> SendUnsubscribe(const PushSubscription& subscription);

private:
    engine::Task<bool> SendPelnorRequest(std::string path, PushSubscription subscription);

    const std::string host;
    const std::optional<std::string> proxy;
};

}
