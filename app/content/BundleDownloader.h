// Content bundles: ZIP archives of resources, fetched once and cached under their address and hash.
#pragma once
#include "engine/base/Result.h"
#include "engine/flow/Task.h"
#include <filesystem>

namespace app {

class SystemDependenciesDownloader;

namespace BundleDownloader {

// The cached archive. A failure is logged. Whoever finds the archive unusable deletes it, or each retry would get it again.
engine::Task<engine::Result<std::filesystem::path>> Download(engine::Owner& owner, SystemDependenciesDownloader& downloader,
                                                             std::string url, std::string hash);
void ClearCache();

}

}
