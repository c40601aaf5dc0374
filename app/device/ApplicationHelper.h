// Facts about the app and the system under it, and the way to the browser. GetOsType stands beside its type in api/OsType.h.
#pragma once
#include <string>

namespace app::ApplicationHelper {

// Pages get it under these two names.
struct OsInfo {
    std::string os, version;
};

// Asks the system once, at start-up; after that any thread may ask here.
void CacheNativeCalls();
std::string GetVersion();
const OsInfo& GetMobileOsInfo();
std::string GetFullIosVersion();
// -1 where there is none.
int GetMajorIosVersion();
int SystemMemorySizeMb();

// With the system's handler. What cannot be opened is logged.
void OpenUrl(const std::string& url);

}
