// The app's one networking object: the pool of HTTP clients, and the knowledge of whether it is online.
#pragma once
#include "app/network/ConnectionStatusManager.h"
#include "app/network/NetworkManager.h"
#include "app/network/WebProxyProvider.h"
#include "common/log/ILogger.h"

namespace app {

class BaseNetworkingService {
public:
    // The host is the production back end's, "https://host"; without a provider connections are direct.
    explicit BaseNetworkingService(const std::string& backEndHost, const IWebProxyProvider* proxyProvider = nullptr,
                                   NetworkCheck networkCheck = IsDesktopWifiConnected)
        : pool(proxyProvider ? proxyProvider->GetWebProxy() : std::nullopt), network(pool, backEndHost, std::move(networkCheck)) {
    }

    app::HttpClientPool& HttpClientPool() { return pool; }
    app::ConnectionStatusManager& ConnectionStatusManager() { return connection; }

    // May follow Dispose.
    void StartUp() { connection.StartUp(); }
    // Once a frame.
    void Update() { connection.Update(); }
    void Dispose() {
        connection.Dispose();
        pool.DisposeAll();
    }

private:
    common::CindralLogger logger;
    app::HttpClientPool pool;
    NetworkManager network;
    app::ConnectionStatusManager connection{logger, network};
};

}
