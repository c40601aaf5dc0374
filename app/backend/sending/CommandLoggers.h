// The log lines of commands: "[Web]" for what goes over the wire, "[Proxy]" for what their creators see. Never a header.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "common/log/ILogger.h"

namespace app {

// The first 200 characters, and "..." if there were more.
std::string ClampForLog(std::string_view text);

class WebCommandLogger {
public:
    explicit WebCommandLogger(common::ILogger& logger) : logger(logger) {}

    void LogRequest(const IWebCommand& command, std::uint32_t number) const;
    void LogResponse(const IWebCommand& command, std::uint32_t number) const;
    void LogTimeoutException(const IWebCommand& command, std::uint32_t number) const;
    void LogResponseException(const IWebCommand& command, std::uint32_t number, const std::string& error) const;

private:
    using Outcome = std::function<std::string()>;
    void LogEnding(const IWebCommand& command, std::uint32_t number, const Outcome& outcome) const;

    common::ILogger& logger;
};

class ProxyLogger {
public:
    explicit ProxyLogger(common::ILogger& logger) : logger(logger) {}

    void LogRequest(const IWebCommand& command) const;
    void LogResponse(const IWebCommand& command) const;
    void LogLocalResponse(const IWebCommand& command, int status, const std::string& text) const;

private:
    using Outcome = std::function<std::string()>;
    void LogEnding(const IWebCommand& command, const Outcome& outcome) const;

    common::ILogger& logger;
};

}
