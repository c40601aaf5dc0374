// The app's folders and version, set at start and read from any thread.
#pragma once
#include <string>

namespace common::ApplicationUtils {

// The engine's persistent folder, until another is set.
std::string PersistentDataPath();
// Both empty until they are set.
std::string StreamingAssetsPath();
std::string Version();

void SetPersistentDataPath(std::string value);
void SetStreamingAssetsPath(std::string value);
void SetVersion(std::string value);

}
