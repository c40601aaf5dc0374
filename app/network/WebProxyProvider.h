// Chooses the proxy for requests: none in production, otherwise the device's own.
#pragma once
#include <optional>
#include <string>

namespace app {

class IWebProxyProvider {
public:
    virtual ~IWebProxyProvider() = default;
    // "http://host:port"
    virtual std::optional<std::string> GetWebProxy() const = 0;
};

// The device's proxy setting; on a desktop that is the variable http_proxy.
struct DeviceProxyManager {
    // Read at first use, and kept for the life of the process.
    static const DeviceProxyManager& Instance();
    // "http://host:port/" or "host:port"; what is missing stays empty.
    static DeviceProxyManager FromSetting(const std::string& setting);

    std::string ProxyHost, ProxyPort;
};

class WebProxyProvider : public IWebProxyProvider {
public:
    explicit WebProxyProvider(bool isProd, DeviceProxyManager device = DeviceProxyManager::Instance())
        : isProd(isProd), device(std::move(device)) {}

    bool ProxyRequired() const { return !isProd; }
    std::optional<std::string> GetWebProxy() const override;

private:
    bool isProd;
    DeviceProxyManager device;
};

}
