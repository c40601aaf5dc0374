/*
 * Turns the device's proxy setting into a host and a port, and joins them into an address if both
 * are there and this isn't production.
 */
#include "app/network/WebProxyProvider.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"

using namespace engine;

namespace app {

const DeviceProxyManager& DeviceProxyManager::Instance() {
    static const DeviceProxyManager device = [] {
        const char* setting = std::getenv("http_proxy");
        return FromSetting(setting ? setting : "");
    }();
    return device;
}

DeviceProxyManager DeviceProxyManager::FromSetting(const std::string& setting) {
    // Under a scheme that has no default port, a given port 80 is kept.
    const auto url = Url::Parse("proxy://" + Split(setting, "://").back());
    if (!url) return {};
    return {url->host, ToText(url->port)};
}

std::optional<std::string> WebProxyProvider::GetWebProxy() const {
    if (isProd || IsBlank(device.ProxyHost) || IsBlank(device.ProxyPort)) return std::nullopt;
    return "http://" + device.ProxyHost + ":" + device.ProxyPort;
}

}
