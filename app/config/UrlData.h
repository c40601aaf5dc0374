// The app's remote set of addresses: its store pages, the logging socket, and where the games' static data lie.
#pragma once
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include "engine/storage/JsonRecord.h"
#include <map>

namespace app {

class ClientConfigUtil;

// A new one holds the built-in addresses.
struct Urls {
    Urls();
    // For when no document can be read.
    static Urls GetMock();

    std::string GooglePlayUrl, AppStoreUrl, LintaroLoggingWSUrl;
    std::map<std::string, std::string> StaticDataUrls; // by "math", "reading", …
    void Describe(engine::JsonMembers& members);
};

// For the main thread.
struct UrlData {
    static constexpr char PathToJson[] = "/latest/url/v1.json";

    // None before the first Load.
    static inline std::shared_ptr<const app::Urls> Urls;
    static inline engine::Event<> UrlDataLoaded;

    static bool IsUrlsLoaded() { return Urls != nullptr; }
    static std::string UrlToConfig();
    // From the cache, else from the package, else the mock. It does not wait for the network.
    static engine::Task<> Load(ClientConfigUtil& configs);
};

}
