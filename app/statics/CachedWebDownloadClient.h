// What games download through inside the app: each address is fetched once, and then read from the content cache.
#pragma once
#include "kit/WebDownloadClient.h"

namespace app {

class SystemDependenciesDownloader;

class CachedWebDownloadClient : public kit::IWebDownloadClient, public engine::Owner {
public:
    explicit CachedWebDownloadClient(SystemDependenciesDownloader& downloader) : downloader(downloader) {}

    // Until it is told others, it takes the protocols that are in force.
    void ConfigureProtocols(const kit::Protocols& given) override { protocols = given; }
    // Also an address that leads nowhere gives none.
    kit::BytesTask Download(const std::string& url) override { return DownloadAsync(url); }
    bool Forget(const std::string& url) override;

private:
    kit::BytesTask DownloadAsync(std::string baseUrl);
    engine::Result<std::string> Resolve(const std::string& baseUrl) const;
    engine::Result<std::string> CachedFile(const std::string& url) const;

    SystemDependenciesDownloader& downloader;
    kit::Protocols protocols;
};

}
