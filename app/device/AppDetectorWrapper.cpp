/*
 * Answers whether an app is installed by asking the detector it was given, after turning down
 * blank names with a warning.
 */
#include "app/device/AppDetectorWrapper.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app {

namespace {

bool IsNamed(std::string_view operation, const std::string& packageName) {
    if (!engine::IsBlank(packageName)) return true;
    DebugTarv::LogWarningFormat(DebugTag::Client, "[AppDetectorWrapper.{0}] appName is null or empty string", operation);
    return false;
}

}

bool AppDetectorWrapper::IsAppInstalled(const std::string& packageName) const {
    // The detector is tested before the call, since calling an empty std::function throws; without
    // one the answer is false.
    return IsNamed("IsAppInstalled", packageName) && detector && detector(packageName);
}

void AppDetectorWrapper::OpenOrDownload(const std::string& packageName) const {
    if (IsNamed("OpenOrDownload", packageName)) DebugTarv::Log(DebugTag::Client, "OpenOrDownload is not available for android");
}

}
