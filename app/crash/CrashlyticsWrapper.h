// Makes every call of the crash reporter safe: once one has failed, none is made any more. Any thread may call.
#pragma once
#include <memory>
#include <string_view>

namespace app {

class ICrashReporter {
public:
    virtual ~ICrashReporter() = default;
    virtual void SetUserId(std::string_view identifier) = 0;
    virtual void Log(std::string_view message) = 0;
    virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
};

namespace CrashlyticsWrapper {

// Nothing is reported without one.
void SetReporter(std::shared_ptr<ICrashReporter> reporter);
bool IsAvailable();

void SetUserId(std::string_view identifier);
void Log(std::string_view message);
void SetCustomKey(std::string_view key, std::string_view value);

}

}
