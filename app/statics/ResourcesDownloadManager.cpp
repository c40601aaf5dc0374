/*
 * Keeps one task for each address, which its callers share. Fetch downloads the archive, unpacks
 * it into a folder beside it and answers with the resources there, or with null after logging the
 * failure.
 */
#include "app/statics/ResourcesDownloadManager.h"
#include "app/content/BundleDownloader.h"
#include "app/content/ZipHelper.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

Task<ResourcesDownloadManager::Bundle> ResourcesDownloadManager::LoadResources(const std::string& url) {
    if (const auto known = assets.find(url); known != assets.end()) {
        const Task<Bundle>& load = known->second;
        // A load is shared while it runs and after it gave a bundle. One that ended with null or
        // an error falls through and is replaced.
        if (!load.Done() || (load.Succeeded() && load.Answer())) return load;
    }
    return assets[url] = Fetch(url);
}

bool ResourcesDownloadManager::AllAssetsDownloaded() const {
    // Failed loads count as done too, so they hold nobody up. With no loads at all this is true.
    return std::ranges::all_of(assets, [](const auto& asset) { return asset.second.Done(); });
}

Task<ResourcesDownloadManager::Bundle> ResourcesDownloadManager::Fetch(std::string url) {
    if (const auto archive = co_await BundleDownloader::Download(*this, downloader, url, "")) {
        // An archive "b.zip" is unpacked into a folder "b" next to it.
        const std::filesystem::path folder = archive->parent_path() / archive->stem();
        const std::optional<std::string> bytes = co_await SystemUtils::TryReadFileBytesAsync(*archive);
        if (co_await ZipHelper::StreamCopyArchiveAsync(bytes.value_or(""), folder))
            co_return std::make_shared<Resources>(std::vector{folder});
        // Otherwise the next try would find the same bad archive in the cache and fail again.
        SystemUtils::TryDeleteFile(*archive);
    }
    DebugTarv::LogError(DebugTag::Bundle, "Couldn't load bundle. " + url);
    co_return nullptr;
}

}
