// Loads documents without waiting for the network: from the cache, else the last that was good, else the package.
// A fresh copy is fetched in the background, and counts from the next time on.
#pragma once
#include "app/content/LastKnownGood.h"
#include "app/content/WebServerRequestDownloader.h"
#include "common/files/JsonUtilities.h"

namespace app {

class ClientConfigUtil : public engine::Owner {
public:
    using Text = const std::string&;
    using Reads = LastKnownGood::Reads;

    ClientConfigUtil(SystemDependenciesDownloader& downloader, WebServerRequestDownloader& requests, engine::WorkGroup& workers,
                     LastKnownGood& known)
        : downloader(downloader), requests(requests), workers(workers), known(known) {}

    // What is no URL fails the task.
    template <class T> engine::Task<std::optional<T>> LoadDataOnlineFromUrl(std::string urlToConfig) {
        const auto reads = [](Text text) { return bool(engine::FromJsonText<T>(text)); };
        const std::optional<std::string> text = co_await LoadText(urlToConfig, reads);
        co_return text ? common::JsonUtilities::DeserializeTo<T>(*text) : std::nullopt;
    }

    // `reads` tells a document of this kind from any other text, and runs on a worker. Where the device has none at all, the
    // caller may wait for the network for so many seconds; the download goes on after that.
    engine::Task<std::optional<std::string>> LoadText(std::string url, Reads reads, double patience = 0);

private:
    engine::Task<std::optional<std::string>> ReadCopy(std::string url, Reads reads);

    SystemDependenciesDownloader& downloader;
    WebServerRequestDownloader& requests;
    engine::WorkGroup& workers;
    LastKnownGood& known;
};

}
