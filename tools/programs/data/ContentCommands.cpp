/*
 * Offers the fetch command, which asks the app's content store for each address in turn and prints
 * where the file lies, its size and whether it had to be downloaded. Two subscriptions on the
 * store's client listen meanwhile: one counts the downloads that begin, the other keeps the last
 * HTTP response as an explanation for a failure.
 */
#include "app/content/ContentStore.h"
#include "app/network/BaseNetworkingService.h"
#include "engine/Engine.h"
#include "engine/base/Strings.h"
#include "tools/programs/data/DataTool.h"
#include <ostream>

using namespace app;
using namespace engine;

namespace data {

namespace {

// One run stands for one start of the app.
Result<> Fetch(const Words& addresses, std::ostream& out) {
    const Engine engine;
    BaseNetworkingService network(""); // never started, so it stays hopeful about the connection
    ContentStore store;
    store.InjectDependencies(network.ConnectionStatusManager());
    std::atomic<int> transfers = 0;
    const auto counting = store.client.DownloadBegin.Subscribe([&](const std::string&) { ++transfers; });
    std::string why;
    const auto explaining = store.client.HttpResponseArrived.Subscribe([&](const HttpResponseReport& report) {
        why = Format("{0} {1}{2}", report.result, report.statusCode, report.errorBody);
    });
    store.downloader.ClearFreshCache();

    for (const std::string& address : addresses) {
        // A count that grew during the request means a download. If an address is given twice and
        // the first request takes transfers from 0 to 1, the second finds 1 before and after and
        // is called cached.
        const int before = transfers;
        const auto file = store.requests.RequireWebDependencyCacheBlocking(address, 0, false);
        // The first address that can't be had ends the run, and those behind it aren't tried. The
        // reason stays empty if no response came.
        if (!file) return Failure{address + " is not cached, and could not be downloaded: " + why};
        const char* source = transfers > before ? "downloaded" : "cached";
        out << Format("{0,-10} {1} ({2} bytes)\n", source, *file, common::SystemUtils::GetFileSizeInBytes(*file));
    }
    out << "transfers: " << transfers << "\n";
    return {};
}

}

std::vector<Command> ContentCommands() {
    return {{"fetch", "ADDRESS...", "promotes the fresh cache, then finds or downloads each address", 1, SIZE_MAX, Fetch}};
}

}
