// The engine's log: lines go to the terminal until somebody installs a handler. Any thread may write.
#pragma once
#include "engine/base/Names.h"
#include <exception>
#include <functional>
#include <string>

namespace engine {

// Fault is a mistake of ours: an exception that nobody caught, a wrong scene file. Tests fail on it.
NAMED_ENUM(LogLevel, Note, Warning, Error, Fault);

void Log(LogLevel level, std::string_view text);
inline void Log(std::string_view text) {
    Log(LogLevel::Note, text);
}
inline void LogWarning(std::string_view text) {
    Log(LogLevel::Warning, text);
}
inline void LogError(std::string_view text) {
    Log(LogLevel::Error, text);
}
void LogFailure(std::exception_ptr error, std::string_view where);
// For a handler: the exception behind the line that it is being handed, if there is one.
std::exception_ptr FailureBeingLogged();

// The exception's message.
std::string Describe(std::exception_ptr error);

using LogHandler = std::function<void(LogLevel, std::string_view)>;
// Answers the handler that was installed before, so that the new one can pass lines on to it, or put it back.
LogHandler SetLogHandler(LogHandler handler);

}
