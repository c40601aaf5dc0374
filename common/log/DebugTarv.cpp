/*
 * Stands between the engine's log and its console and decides by tag what gets through. The app's
 * own lines enter at Write, are checked against the mask and travel on through the engine's log;
 * lines written straight to that log meet Gate, which treats them as Native. A line that the mask
 * holds back still goes to the handlers of LogMessageReceived. Install has to run before Gate sees
 * anything.
 */
#include "common/log/DebugTarv.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include <algorithm>
#include <mutex>
#include <utility>

using engine::LogLevel;
using engine::SharedEvent;

namespace common::DebugTarv {

namespace {

struct State {
    std::mutex lock;
    std::vector<std::string> mask;
    SharedEvent<LogSeverity, std::string_view, std::string_view> passed;
    SharedEvent<const Exception&> faulted;
    SharedEvent<LogSeverity, std::string_view> received;
};

// Never freed: static objects still log while the program ends.
State& TheState() {
    static auto& state = *new State;
    return state;
}

// The lock is released on return, before any handler runs, so a handler may log or change the mask
// without blocking on a lock its own thread holds.
bool IsEnabled(std::string_view tag) {
    State& state = TheState();
    const std::lock_guard held(state.lock);
    return std::ranges::find(state.mask, tag) != state.mask.end();
}

LogSeverity SeverityOf(LogLevel level) {
    return level == LogLevel::Note ? LogSeverity::Info : level == LogLevel::Warning ? LogSeverity::Warning : LogSeverity::Error;
}

LogLevel LevelOf(LogSeverity severity) {
    return severity == LogSeverity::Info      ? LogLevel::Note
           : severity == LogSeverity::Warning ? LogLevel::Warning
                                              : LogLevel::Error;
}

// A line that has passed reaches the console through the engine's log, and must not be judged there again.
thread_local bool hasPassed = false;

void ToConsole(LogLevel level, std::string_view text) {
    struct Passing {
        // The former value is put back rather than false, so a nested call does not end the outer
        // one's pass; the destructor does it even if the log throws.
        const bool before = std::exchange(hasPassed, true);
        ~Passing() { hasPassed = before; }
    } passing;
    engine::Log(level, text);
}

struct Gate {
    engine::LogHandler console;

    void operator()(LogLevel level, std::string_view text) const {
        if (hasPassed) return console(level, text);
        // Faults skip the mask: they reach the console even when Native is off.
        if (level == LogLevel::Fault) return PassFault(text);
        if (ShowNativeLogs()) {
            OnLogFormat().Raise(SeverityOf(level), DebugTag::Native, text);
            console(level, text);
        }
        LogMessageReceived().Raise(SeverityOf(level), text);
    }

    void PassFault(std::string_view text) const {
        // The exception being logged is preferred, since the text alone says nothing of where it
        // was thrown; without one, an error is built from the text and the current place.
        const std::exception_ptr thrown = engine::FailureBeingLogged();
        const Exception error = thrown ? Exception::From(thrown) : Exception(std::string(text), Exception::Where());
        OnLogException().Raise(error);
        console(LogLevel::Fault, text);
        LogMessageReceived().Raise(LogSeverity::Exception, "message:" + error.Message() + ". stacktrace:" + error.StackTrace());
    }
};

}

bool IsHeard(std::string_view tag) {
    // When this is false, Write would reach nobody, so a caller can spare itself making the text.
    return IsEnabled(tag) || LogMessageReceived().HasHandlers();
}

void Write(LogSeverity severity, std::string_view tag, std::string_view message) {
    if (!IsEnabled(tag)) return LogMessageReceived().Raise(severity, message);
    OnLogFormat().Raise(severity, tag, message);
    ToConsole(LevelOf(severity), message);
}

void Log(std::string_view tag, std::string_view message) {
    Write(LogSeverity::Info, tag, message);
}

void LogWarning(std::string_view tag, std::string_view message) {
    Write(LogSeverity::Warning, tag, message);
}

void LogError(std::string_view tag, std::string_view message) {
    Write(LogSeverity::Error, tag, message);
}

SharedEvent<LogSeverity, std::string_view, std::string_view>& OnLogFormat() {
    return TheState().passed;
}

SharedEvent<const Exception&>& OnLogException() {
    return TheState().faulted;
}

SharedEvent<LogSeverity, std::string_view>& LogMessageReceived() {
    return TheState().received;
}

std::vector<std::string> MaskList() {
    const std::lock_guard held(TheState().lock);
    return TheState().mask;
}

void SetMaskList(std::vector<std::string> tags) {
    const std::lock_guard held(TheState().lock);
    TheState().mask = std::move(tags);
}

bool ShowNativeLogs() {
    return IsEnabled(DebugTag::Native);
}

void Install() {
    // Swapping in nullptr is how the current handler is obtained. A Gate already in place goes
    // back as it is, because one wrapped around another would judge native lines and raise their
    // events twice.
    const engine::LogHandler before = engine::SetLogHandler(nullptr);
    engine::SetLogHandler(before.target<Gate>() ? before : Gate{before});
}

}
