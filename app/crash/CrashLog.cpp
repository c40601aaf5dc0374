#include "app/crash/CrashLog.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/base/DateTime.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace app {

std::filesystem::path CrashLog::Path() {
    return DataFolder() / "logs/crash.jsonl";
}

CrashLog::CrashLog() {
    faults = common::DebugTarv::OnLogException().Subscribe([this](const common::Exception& fault) {
        const std::lock_guard held(lock);
        Write({{"fault", fault.ToString()}, {"keys", keys}});
    });
}

void CrashLog::SetCustomKey(std::string_view key, std::string_view value) {
    const std::lock_guard held(lock);
    keys.Set(key, value);
}

void CrashLog::Write(Json::Members line) {
    line.emplace(line.begin(), "time", DateTime::UtcNow().ToIso());
    file.Add(Json(std::move(line)).Compact());
}

}
