/*
 * Lets a child process abort and checks that the crash file ends with the latest keys.
 */
#include "app/crash/CrashLog.h"
#include "engine/storage/Files.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

using namespace app;

TEST(CrashLog, TellsTheLatestKeysWhenASignalEndsTheApp) {
    const std::filesystem::path file = CrashLog::Path();
    const auto crash = [] {
        // The crash is intended, so it should leave no core file.
        const rlimit noCore = {0, 0};
        setrlimit(RLIMIT_CORE, &noCore);
        CrashLog log;
        log.Log("started");
        // Three changes use both copies: 1, 0, then 1 again.
        for (const char* state : {"loading", "catalog", "game"}) log.SetCustomKey("AppState", state);
        std::abort();
    };
    EXPECT_EXIT(crash(), testing::KilledBySignal(SIGABRT), "");
    EXPECT_THAT(*engine::ReadFile(file), testing::EndsWith(R"({"signal": 6,"keys":{"AppState":"game"}})" + std::string("\n")));
}
