/*
 * Gathers facts about the app and the system, and hands addresses to UrlOpener, logging what
 * fails.
 */
#include "app/device/ApplicationHelper.h"
#include "app/device/UrlOpener.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include <sys/utsname.h>
#include <unistd.h>

using namespace engine;
using namespace common;

namespace app::ApplicationHelper {

static std::string SystemDescription() {
    utsname system{};
    return uname(&system) == 0 ? Format("{0} {1}", std::string(system.sysname), std::string(system.release)) : "Linux";
}

void CacheNativeCalls() {
    // The first call fills the static value, and the result is not needed here.
    GetMobileOsInfo();
}

std::string GetVersion() {
    return ApplicationUtils::Version();
}

const OsInfo& GetMobileOsInfo() {
    static const OsInfo info{"android", SystemDescription()}; // pages and the back end know no desktop
    return info;
}

std::string GetFullIosVersion() {
    return "not ios";
}

int GetMajorIosVersion() {
    // "not ios" has no dot, so the whole text goes to ParseInt, which finds no number, and -1
    // results.
    return ParseInt(Split(GetFullIosVersion(), ".").front()).value_or(-1);
}

int SystemMemorySizeMb() {
    // Multiplies before shifting: 4'194'304 pages of 4096 bytes give 16384.
    return int(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20);
}

void OpenUrl(const std::string& url) {
    if (url.empty()) return DebugTarv::LogError(DebugTag::Critical, "[ApplicationHelper.OpenUrl] url is bull or empty string");
    if (const auto opened = UrlOpener::Open(url); !opened)
        DebugTarv::LogError(DebugTag::Critical, "[ApplicationHelper.OpenUrl] " + opened.Why());
}

}
