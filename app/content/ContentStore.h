// The content cache with all that fills it. The app builds one, and hands its members to those who need them.
#pragma once
#include "app/content/ClientConfigUtil.h"
#include "common/runtime/ApplicationUtils.h"

namespace app {

class ContentStore {
    engine::WorkGroup workers;

public:
    explicit ContentStore(std::string root = common::ApplicationUtils::PersistentDataPath(), std::filesystem::path records = {})
        : known(std::move(records)), downloader(client, workers, std::move(root)) {}
    // Cancels the transfers. Threads that use the blocking forms, such as the local web server's, must have ended before.
    ~ContentStore() {
        client.Stop();
        workers.Wait();
    }

    // The manager must outlast this.
    void InjectDependencies(ConnectionStatusManager& connection) {
        downloader.InjectDependencies(&connection);
        requests.InjectDependencies(&connection);
    }
    // Blocks until all that was started, background refreshes too, is over.
    void WaitUntilIdle() { workers.Wait(); }

    LastKnownGood known;
    WebClientHelper client;
    SystemDependenciesDownloader downloader;
    WebServerRequestDownloader requests{downloader, client, workers};
    ClientConfigUtil configs{downloader, requests, workers, known};
};

}
