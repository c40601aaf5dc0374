// Has each bundle prepared once, however many ask for it at the same time.
#pragma once
#include "app/webcontent/IWebComponentContext.h"

namespace app {

class WebComponentContentManager;

class WebBundlesPreFetcher : public engine::Owner {
public:
    explicit WebBundlesPreFetcher(WebComponentContentManager& manager) : manager(manager) {}

    // The version that may be shown, or NO_VERSION. The context of a caller who joins a preparation is not used.
    engine::Task<std::string> Fetch(WebComponentContext context, std::string id, bool calculateUpdateStrategy,
                                    bool convertBackgroundToForce);
    bool FetchingOfComponent(const std::string& id) const { return fetches.contains(id) && !fetches.at(id).Done(); }
    // The preparations go on, but nobody joins them any more.
    void Restart() { fetches.clear(); }

private:
    WebComponentContentManager& manager;
    std::map<std::string, engine::Task<std::string>> fetches;
};

}
