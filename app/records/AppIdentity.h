// What names this app and its neighbours to the outside, from app/resources/AppIdentity.json.
#pragma once
#include "app/records/AppSettings.h"
#include "engine/storage/JsonRecord.h"

namespace app {

struct AppIdentity {
    // Loaded on first use, from any thread. Whoever changes a value does so before other threads run.
    static AppIdentity& Instance();

    std::string Version; // dotted numbers
    std::string ApplicationId = "com.quorvane.lintaro";
    std::string TrevaskPackage, OlminuPackage;
    std::vector<std::string> InstalledApps;      // a desktop cannot be asked
    std::map<StoreType, std::string> StorePages; // where the app is updated
    // For when the remote set of addresses leaves them out.
    std::string GooglePlayUrl, AppStoreUrl, LoggingUrl;
    void Describe(engine::JsonMembers& members);
};

}
