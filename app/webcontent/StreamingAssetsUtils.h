// Brings a packaged folder or archive into the persistent data. These block, and are for any thread.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>

namespace app::StreamingAssetsUtils {

// Copies the files that the manifest lists, then the manifest. A file that is there already stays as it is, unless an earlier
// build's package has put it there.
engine::Result<> CopyTo(const std::filesystem::path& manifestPath, const std::filesystem::path& destinationPath);
// The destination appears whole or not at all. One that somebody else has made meanwhile stays.
engine::Result<> UnpackTo(const std::filesystem::path& archive, const std::filesystem::path& destinationPath);

}
