// Asks the back end whether it can be reached, and the device whether it is on Wi-Fi.
#pragma once
#include "app/network/HttpClientPool.h"

namespace app {

// The device's answer to whether Wi-Fi is connected.
using NetworkCheck = std::function<bool()>;
bool IsDesktopWifiConnected();

struct ProbeResult {
    bool reachable = false;
    std::string url;
};

class NetworkManager : public engine::Owner {
public:
    NetworkManager(HttpClientPool& pool, const std::string& backEndHost, NetworkCheck networkCheck)
        : pool(pool), probeUrl(backEndHost + "/connection"), networkCheck(std::move(networkCheck)) {}
    ~NetworkManager() { EndAll(); }

    engine::Task<ProbeResult> CheckInternetConnection();
    bool IsWifiEnabled() const { return networkCheck(); }

private:
    HttpClientPool& pool;
    std::string probeUrl;
    NetworkCheck networkCheck;
};

}
