// What the build makes of app/package/ and web/ (see docs/hosting.md).
#pragma once
#include <filesystem>

namespace app {

// The files that ship with the app: its StreamingAssetsPath.
std::filesystem::path PackageFolder();

}
