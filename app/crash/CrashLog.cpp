/*
 * Appends breadcrumbs, faults and the last words of a fatal signal to one file in the data folder.
 * Ordinary lines pass through Write, which puts the time first. SetCustomKey also renders the keys
 * to text in advance, for the signal handler to write out as they are. The handlers are installed
 * with the first key, so a signal before that adds no line.
 */
#include "app/crash/CrashLog.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/base/DateTime.h"
#include "engine/storage/Folders.h"
#include <atomic>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

using namespace engine;

namespace app {

namespace {

// A signal's handler can neither allocate nor lock, so what it writes lies ready: one of two copies, while the other is renewed.
struct LastWords {
    std::string file, keys;
};
LastWords* const lastWords = new LastWords[2]; // never freed: an ending program may crash too
std::atomic<int> readyWords;
struct sigaction earlierHandlers[NSIG];

void OnFatalSignal(int number, siginfo_t* cause, void*) {
    const LastWords& words = lastWords[readyWords];
    // Made by hand, as formatting functions may not be called in a signal handler. Signal 6 gives
    // " 6" and 11 gives "11"; JSON allows the space.
    const char digits[] = {number < 10 ? ' ' : char('0' + number / 10), char('0' + number % 10)};
    if (const int file = open(words.file.c_str(), O_WRONLY | O_APPEND | O_CREAT, 0644); file >= 0) {
        const std::string_view line[] = {R"({"signal":)", {digits, 2}, R"(,"keys":)", words.keys, "}\n"};
        for (const std::string_view piece : line)
            if (write(file, piece.data(), piece.size()) < 0) break;
        close(file);
    }
    // The signal stays blocked until this handler returns, so a raised one waits and then meets
    // the earlier handler restored here.
    sigaction(number, &earlierHandlers[number], nullptr);
    if (cause->si_code <= 0) raise(number); // one that was sent; a faulting instruction runs again by itself
}

void PrepareLastWords(LastWords words) {
    static std::mutex lock;
    const std::lock_guard held(lock);
    // Path() is never empty, so an empty file name means that no words were prepared yet. It must
    // be read before the copies change places.
    const bool first = lastWords[readyWords].file.empty();
    lastWords[1 - readyWords] = std::move(words);
    readyWords = 1 - readyWords;
    if (!first) return;
    struct sigaction handler = {};
    handler.sa_sigaction = OnFatalSignal;
    // SA_ONSTACK lets the handler run after a stack overflow, if the thread has an alternate
    // stack.
    handler.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int number : {SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGSEGV}) sigaction(number, &handler, &earlierHandlers[number]);
}

}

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
    // Still under the lock, so that the prepared words follow the order in which the keys changed.
    PrepareLastWords({Path(), keys.Compact()});
}

void CrashLog::Write(Json::Members line) {
    line.emplace(line.begin(), "time", DateTime::UtcNow().ToIso());
    file.Add(Json(std::move(line)).Compact());
}

}
