/*
 * Reads the app's identity from a packaged JSON resource once and keeps it for the rest of the
 * run.
 */
#include "app/records/AppIdentity.h"
#include "engine/base/Log.h"
#include "engine/scene/Resources.h"

using namespace engine;

namespace app {

AppIdentity& AppIdentity::Instance() {
    static AppIdentity identity = [] {
        const Resources packaged(std::vector<std::filesystem::path>{"app/resources"});
        // A member that Describe does not list makes the whole reading fail. The fault is logged,
        // and the defaults from the struct are used instead.
        const auto read = FromJsonText<AppIdentity>(packaged.Text("AppIdentity").value_or(""), {.refuseUnknown = true});
        if (!read) Log(LogLevel::Fault, "AppIdentity: " + read.Why());
        return read.Or({});
    }();
    return identity;
}

// The names here are the JSON keys, so they must change together with the resource.
void AppIdentity::Describe(JsonMembers& members) {
    members("version", Version);
    members("applicationId", ApplicationId);
    members("trevaskPackage", TrevaskPackage);
    members("olminuPackage", OlminuPackage);
    members("installedApps", InstalledApps);
    members("storePages", StorePages);
    members("googlePlayUrl", GooglePlayUrl);
    members("appStoreUrl", AppStoreUrl);
    members("loggingUrl", LoggingUrl);
}

}
