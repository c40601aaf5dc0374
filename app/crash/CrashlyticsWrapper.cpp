/*
 * Forwards calls to the current reporter, if there is one. Each passes through Try, which removes
 * the reporter when a call throws a standard exception, so that later calls do nothing until
 * another is set.
 */
#include "app/crash/CrashlyticsWrapper.h"
#include "engine/base/Log.h"
#include <mutex>

namespace app::CrashlyticsWrapper {

namespace {

std::mutex lock;
std::shared_ptr<ICrashReporter> current;

// Hands out a shared copy, so the reporter outlives its replacement during a call and runs without
// the lock held.
std::shared_ptr<ICrashReporter> Reporter() {
    const std::lock_guard held(lock);
    return current;
}

void Try(const std::string& operation, const std::function<void(ICrashReporter&)>& call) {
    try {
        if (const auto reporter = Reporter()) call(*reporter);
    } catch (const std::exception&) {
        // Takes the lock, which is not recursive; Reporter() has released it by now.
        SetReporter(nullptr);
        engine::LogWarning("Crashlytics." + operation + " exception. set exceptionCaught flag");
    }
}

}

void SetReporter(std::shared_ptr<ICrashReporter> reporter) {
    const std::lock_guard held(lock);
    current = std::move(reporter);
}

bool IsAvailable() {
    return Reporter() != nullptr;
}

void SetUserId(std::string_view identifier) {
    Try("SetUserId", [&](ICrashReporter& reporter) { reporter.SetUserId(identifier); });
}

void Log(std::string_view message) {
    Try("Log", [&](ICrashReporter& reporter) { reporter.Log(message); });
}

void SetCustomKey(std::string_view key, std::string_view value) {
    Try("SetCustomKey", [&](ICrashReporter& reporter) { reporter.SetCustomKey(key, value); });
}

}
