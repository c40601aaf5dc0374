/*
 * Keeps the online status by probing at intervals and by accepting verdicts from outside. PingLoop
 * starts the probes, Ping turns each result into a status, and ForceSetStatus wakes the loop early
 * when the status turns Offline. The flags and the status are atomic because other threads read
 * and force them.
 */
#include "app/network/ConnectionStatusManager.h"
#include "app/network/NetworkManager.h"
#include "common/Exception.h"
#include "common/log/ILogger.h"
#include "engine/base/Strings.h"
#include "engine/flow/Clock.h"

using namespace engine;

namespace app {

ConnectionStatusManager::ConnectionStatusManager(common::ILogger& logger, NetworkManager& network)
    : logger(logger), network(network), lastWifiCheck(GetClock().realTime) {}

void ConnectionStatusManager::ForceSetStatus(GameConnectionStatus newStatus, const std::string& reason) {
    // Compared before SetStatus, which makes the two equal. A repeated Offline therefore wakes
    // nothing.
    const bool goesOffline = newStatus == GameConnectionStatus::Offline && status != newStatus;
    SetStatus(newStatus, reason);
    // Set last: were the loop woken earlier, its probe could report Online and then be overwritten
    // by this older verdict.
    if (goesOffline) offlineIsForced = true;
}

void ConnectionStatusManager::SetStatus(GameConnectionStatus newStatus, const std::string& reason) {
    if (newStatus != status) {
        const std::string reasonText = reason.empty() ? "IsNullOrEmpty" : reason;
        logger.Log(Format("[ConnectionStatusManager.SetStatus] newStatus={0}, reason={1}", newStatus, reasonText));
        ConnectionStatusChanged.Raise(newStatus, reasonText);
    }
    status = newStatus;
}

void ConnectionStatusManager::StartUp() {
    // Ends a loop that still runs, so a second start does not leave two.
    Dispose();
    PingLoop();
}

void ConnectionStatusManager::Update() {
    const double now = GetClock().realTime;
    if (now - lastWifiCheck <= PING_RATE) return;
    lastWifiCheck = now;
    WifiStatusFetched.Raise(network.IsWifiEnabled());
}

Task<> ConnectionStatusManager::PingLoop() {
    while (true) {
        // Cleared before the probe, so an Offline forced while it runs brings another one.
        offlineIsForced = false;
        Ping();
        // The probe is not awaited, so the interval counts from its start: begun at 100, the next
        // comes at 110, or sooner if Offline is forced.
        const double next = GetClock().realTime + PING_RATE;
        co_await Until([this, next] { return offlineIsForced || GetClock().realTime >= next; });
    }
}

Task<> ConnectionStatusManager::Ping() {
    try {
        const ProbeResult probe = co_await network.CheckInternetConnection();
        // Stored before the status changes, so listeners to the change already see it.
        latestProbeFailed = !probe.reachable;
        // Marked last when all is well, so that no other thread sees "probed, and not online" in between.
        if (!probe.reachable) firstPingPerformed = true;
        SetStatus(probe.reachable ? GameConnectionStatus::Online : GameConnectionStatus::Offline, "Ping");
        firstPingPerformed = true;
    } catch (const std::exception&) {
        // A probe that throws leaves the status as it was, and the loop goes on.
        const auto error = common::Exception::From(std::current_exception());
        logger.Warning(Format("[ConnectionStatusManager.Ping] {0} {1}", error, error.Message()));
    }
}

}
