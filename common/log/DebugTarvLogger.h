// The app's log under one tag, for a service that takes an ILogger.
#pragma once
#include "common/log/DebugTarv.h"
#include "common/log/ILogger.h"

namespace common {

class DebugTarvLogger : public ILogger {
public:
    explicit DebugTarvLogger(std::string tag) : tag(std::move(tag)) {}

    bool IsHeard() const override { return DebugTarv::IsHeard(tag); }
    void Log(std::string_view message) override { DebugTarv::Log(tag, message); }
    void Warning(std::string_view message) override { DebugTarv::LogWarning(tag, message); }
    void Error(std::string_view message) override { DebugTarv::LogError(tag, message); }

private:
    std::string tag;
};

}
