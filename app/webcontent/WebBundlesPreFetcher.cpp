/*
 * Keeps one task for each id, and starts the manager only if none is running for it.
 */
#include "app/webcontent/WebBundlesPreFetcher.h"
#include "app/webcontent/WebComponentContentManager.h"

using namespace engine;

namespace app {

Task<std::string> WebBundlesPreFetcher::Fetch(WebComponentContext context, std::string id, bool calculateUpdateStrategy,
                                              bool convertBackgroundToForce) {
    const bool joins = FetchingOfComponent(id);
    if (!joins) fetches[id] = context->Source;
    // A copy, so that Restart can clear the map while this caller is still waiting.
    const Task<std::string> shared = fetches[id];
    if (!joins) manager.PrepareToShow(context, calculateUpdateStrategy, convertBackgroundToForce);
    co_return co_await shared;
}

}
