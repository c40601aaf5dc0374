// The crash reporter of a desktop: breadcrumbs go into a bounded file as they come, one JSON line each, so they outlast any
// crash. Each fault in the app's log, and a signal that ends the app, is written there too, with the keys as they stand.
// Any thread may call.
#pragma once
#include "app/crash/CrashlyticsWrapper.h"
#include "common/files/LineLog.h"
#include "engine/flow/SharedEvent.h"
#include "engine/storage/Json.h"

namespace app {

class CrashLog : public ICrashReporter {
public:
    // In the data folder.
    static std::filesystem::path Path();
    CrashLog();

    void SetUserId(std::string_view identifier) override { Write({{"userId", identifier}}); }
    void Log(std::string_view message) override { Write({{"checkpoint", message}}); }
    void SetCustomKey(std::string_view key, std::string_view value) override;

private:
    void Write(engine::Json::Members line);

    common::LineLog file{Path()};
    std::mutex lock;
    engine::Json keys;
    engine::SharedSubscription faults;
};

}
