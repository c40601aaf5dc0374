// Bundles of resources by their address: zip archives, fetched once and unpacked into the cache. Main thread only.
#pragma once
#include "engine/flow/Task.h"
#include "engine/scene/Resources.h"

namespace app {

class SystemDependenciesDownloader;

class ResourcesDownloadManager : public engine::Owner {
public:
    // Its assets come by name, as any resource does. None if it could not be had.
    using Bundle = std::shared_ptr<engine::Resources>;

    explicit ResourcesDownloadManager(SystemDependenciesDownloader& downloader) : downloader(downloader) {}

    // All who ask for one address share a load; one that failed is tried anew.
    engine::Task<Bundle> LoadResources(const std::string& url);
    // Scene loads wait for it.
    bool AllAssetsDownloaded() const;

    // T is whatever Resources::Load takes.
    template <class T> engine::Task<std::shared_ptr<const T>> GetResource(std::string url, std::string name) {
        const Bundle bundle = co_await LoadResources(url);
        co_return bundle ? bundle->Load<T>(name) : nullptr;
    }
    // All at the bundle's top that have this ending.
    template <class T> engine::Task<std::vector<std::shared_ptr<const T>>> GetResources(std::string url, std::string ending) {
        std::vector<std::shared_ptr<const T>> all;
        if (const Bundle bundle = co_await LoadResources(url))
            for (const std::string& name : bundle->List(".", {ending})) all.push_back(bundle->Load<T>(name));
        co_return all;
    }

private:
    engine::Task<Bundle> Fetch(std::string url);

    SystemDependenciesDownloader& downloader;
    std::map<std::string, engine::Task<Bundle>> assets;
};

}
