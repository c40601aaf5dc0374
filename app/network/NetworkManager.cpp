/*
 * Probes the back end with one GET on a leased client, and looks for a connected wireless device
 * in a table of the kernel. A standard exception during the probe is logged and leaves the result
 * unreachable.
 */
#include "app/network/NetworkManager.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace app {

constexpr double probeTimeout = 7;

bool IsDesktopWifiConnected() {
    // Below its two heading lines this lists the connected wireless devices, each as "name: …".
    return Contains(ReadFile("/proc/net/wireless").Or(""), ":");
}

Task<ProbeResult> NetworkManager::CheckInternetConnection() {
    ProbeResult result{.url = probeUrl};
    try {
        const HttpClientLease client(pool);
        client->SetTimeout(probeTimeout);
        const auto response = co_await client->GetAsync(probeUrl);
        // No response, one that did not arrive, and a status other than 200, even 204, leave this
        // false.
        result.reachable = response && response->Arrived() && response->status == 200;
    } catch (const std::exception&) {
        const auto error = common::Exception::From(std::current_exception());
        Log(Format("[NetworkManager.CheckInternetConnection] exception caught: {0}, {1}", error.TypeName(), error.Message()));
    }
    co_return result;
}

}
