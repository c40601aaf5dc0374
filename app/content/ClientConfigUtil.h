// Loads a configuration document without waiting for the network: from the cache, else from the package.
// A fresh copy is fetched in the background, and counts from the next start on.
#pragma once
#include "app/content/WebServerRequestDownloader.h"
#include "common/files/JsonUtilities.h"

namespace app {

class ClientConfigUtil : public engine::Owner {
public:
    ClientConfigUtil(SystemDependenciesDownloader& downloader, WebServerRequestDownloader& requests, engine::WorkGroup& workers)
        : downloader(downloader), requests(requests), workers(workers) {}

    // What is no URL fails the task.
    template <class T> engine::Task<std::optional<T>> LoadDataOnlineFromUrl(std::string urlToConfig) {
        const std::string path = RequireCachePath(urlToConfig);
        std::optional<T> document;
        if (const auto cached = co_await ReadCached(urlToConfig, path))
            document = common::JsonUtilities::DeserializeTo<T>(*cached);
        if (!document) document = co_await LoadFromStreaming<T>(path);
        requests.RequireWebDependencyFreshCache(urlToConfig, 0, false);
        co_return document;
    }

    // The package carries each document at its cache path.
    template <class T> engine::Task<std::optional<T>> LoadFromStreaming(std::string path) {
        std::optional<T> document = co_await common::JsonUtilities::LoadJsonFile<T>(PackagedFile(path));
        if (!document) LogMissing(path);
        co_return document;
    }

private:
    engine::Task<std::optional<std::string>> ReadCached(const std::string& url, const std::string& path);
    static std::string PackagedFile(const std::string& path);
    static void LogMissing(const std::string& path);

    SystemDependenciesDownloader& downloader;
    WebServerRequestDownloader& requests;
    engine::WorkGroup& workers;
};

}
