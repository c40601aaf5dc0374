// What the build makes of app/package/ and web/ (see docs/hosting.md).
#pragma once
#include <filesystem>

namespace app {

// The files that ship with the app: its StreamingAssetsPath.
std::filesystem::path PackageFolder();
// What the devserver offers as published: web games, the wrapper, packs, and their lists.
std::filesystem::path PublishedFolder();
// The app's version, for which those lists are made.
std::string PackagedVersion();

}
