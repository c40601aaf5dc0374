// A log that is handed to a service, which so does not know where its lines go.
#pragma once
#include "engine/base/Log.h"

namespace common {

class ILogger {
public:
    virtual ~ILogger() = default;
    // Whether anybody gets its lines. Otherwise a long one need not be put together.
    virtual bool IsHeard() const { return true; }
    virtual void Log(std::string_view message) = 0;
    virtual void Warning(std::string_view message) = 0;
    virtual void Error(std::string_view message) = 0;
};

// Straight to the engine's log, without a tag.
class CindralLogger : public ILogger {
public:
    void Log(std::string_view message) override { engine::Log(message); }
    void Warning(std::string_view message) override { engine::LogWarning(message); }
    void Error(std::string_view message) override { engine::LogError(message); }
};

}
