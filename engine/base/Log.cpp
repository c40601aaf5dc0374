#include "engine/base/Log.h"
#include <cstdio>
#include <mutex>
#include <utility>

namespace engine {

namespace {

void Print(LogLevel level, std::string_view text) {
    const std::string line = (level == LogLevel::Note ? "" : NameOf(level) + ": ") + std::string(text) + "\n";
    std::fputs(line.c_str(), stderr);
}

struct Installed {
    std::mutex lock;
    LogHandler handler = Print;
};

// Never freed: static objects still log while the program ends.
Installed& Current() {
    static auto& installed = *new Installed;
    return installed;
}

thread_local std::exception_ptr beingLogged;

void Hand(LogLevel level, std::string_view text, std::exception_ptr error) {
    struct Restore {
        const std::exception_ptr before;
        ~Restore() { beingLogged = before; }
    } restore{std::exchange(beingLogged, error)};
    std::unique_lock held(Current().lock);
    const LogHandler handler = Current().handler;
    held.unlock();
    handler(level, text);
}

}

void Log(LogLevel level, std::string_view text) {
    Hand(level, text, nullptr);
}

void LogFailure(std::exception_ptr error, std::string_view where) {
    Hand(LogLevel::Fault, std::string(where) + ": " + Describe(error), error);
}

std::exception_ptr FailureBeingLogged() {
    return beingLogged;
}

std::string Describe(std::exception_ptr error) {
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "unknown failure";
    }
}

LogHandler SetLogHandler(LogHandler handler) {
    const std::lock_guard held(Current().lock);
    return std::exchange(Current().handler, handler ? std::move(handler) : Print);
}

}
