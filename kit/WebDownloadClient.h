// What fetches for a WebDownloader. The app brings a client that caches; this one asks the network every time.
#pragma once
#include "engine/flow/Task.h"
#include "kit/InitializeDto.h"

namespace kit {

// None if the download failed.
using BytesTask = engine::Task<std::optional<std::string>>;

class IWebDownloadClient {
public:
    virtual ~IWebDownloadClient() = default;
    virtual void ConfigureProtocols(const Protocols& protocols) = 0;
    virtual BytesTask Download(const std::string& url) = 0;
    // What came was not what it should be. True if it was kept, and now is not: then another try may bring it.
    virtual bool Forget(const std::string&) { return false; }
};

class WebDownloadClient : public IWebDownloadClient {
public:
    void ConfigureProtocols(const Protocols& given) override { protocols = given; }
    BytesTask Download(const std::string& url) override;
    bool IsProtocolResolutionRequired(const std::string& url) const;
    static void ValidateUrl(const std::string& url);

private:
    std::optional<Protocols> protocols;
};

// The default until a host has set its own: it refuses everything.
class LocalhostDownloadHandler : public IWebDownloadClient {
public:
    void ConfigureProtocols(const Protocols&) override;
    BytesTask Download(const std::string&) override;
};

}
