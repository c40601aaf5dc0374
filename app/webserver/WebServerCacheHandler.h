// Gives pages remote files out of the content cache: "/cache/main-cdn/a.png" is "main-cdn://a.png", fetched first if need be,
// and "/backup/main-cdn/a.png" its packaged copy.
// What it serves runs as one of the app's own pages, so it serves only from the app's own hosts.
#pragma once
#include "app/webserver/MainThreadDoor.h"
#include "engine/flow/SharedEvent.h"

namespace app {

class ConnectionStatusManager;
class ContentStore;

class WebServerCacheHandler {
public:
    static constexpr char Cache[] = "/cache", FreshCache[] = "/fresh-cache", BackupCache[] = "/backup";

    // The remote address, on a connection's thread.
    engine::SharedEvent<const std::string&> OnBackupRequested;

    // Both must outlast the server. Without a store nothing is found; without a manager the app counts as online.
    void InjectDependencies(ContentStore* store, const ConnectionStatusManager* manager);
    // A host of the app's that no protocol names.
    void TrustRoot(std::string address);

    static bool IsCanHandle(const std::string& path);
    Response Handle(const Request& request, const MainThreadDoor& door) const;

private:
    // None if it is no address of the app's own hosts.
    std::optional<std::string> RemoteUrl(const Request& request) const;
    Response HandleCache(const Request& request, const std::string& url, bool fresh, const MainThreadDoor& door) const;
    Response HandleBackupCache(const Request& request, const std::string& url) const;

    std::atomic<ContentStore*> content = nullptr;
    std::atomic<const ConnectionStatusManager*> connection = nullptr;
    mutable std::mutex lock;
    std::vector<std::string> trustedRoots;
};

}
