// Knows whether the app is online: it probes the back end every ten seconds, and downloads that fail tell it so.
#pragma once
#include "app/network/GameConnectionStatus.h"
#include "engine/flow/SharedEvent.h"
#include "engine/flow/Task.h"
#include <atomic>

namespace common {
class ILogger;
}

namespace app {

class NetworkManager;

class ConnectionStatusManager : public engine::Owner {
public:
    static constexpr double PING_RATE = 10;

    ConnectionStatusManager(common::ILogger& logger, NetworkManager& network);

    // With the reason, on any thread, and before Status changes.
    engine::SharedEvent<GameConnectionStatus, const std::string&> ConnectionStatusChanged;
    engine::SharedEvent<bool> WifiStatusFetched;

    // For any thread.
    GameConnectionStatus Status() const { return status; }
    // Hopeful until the first probe is over.
    bool IsConnectionExist() const { return status == GameConnectionStatus::Online || !firstPingPerformed; }
    // Tells an Offline that a probe found from one that was forced.
    bool LatestProbeFailed() const { return latestProbeFailed; }
    // An Offline is looked into at once: what failed may have been one missing file.
    void ForceSetStatus(GameConnectionStatus newStatus, const std::string& reason);

    // For the main thread. StartUp may follow Dispose.
    void StartUp();
    void Update();
    // One probe, now: for a person who says that the network is back.
    engine::Task<> Ping();
    void Dispose() { EndWaitingTasks(); }

private:
    engine::Task<> PingLoop();
    void SetStatus(GameConnectionStatus newStatus, const std::string& reason);

    common::ILogger& logger;
    NetworkManager& network;
    std::atomic<GameConnectionStatus> status = GameConnectionStatus::None;
    std::atomic<bool> firstPingPerformed = false, latestProbeFailed = false, offlineIsForced = false;
    double lastWifiCheck;
};

}
