/*
 * Checks that the limit holds for each key apart and counts characters, not bytes, which Cyrillic
 * text tells apart.
 */
#include "app/crash/CrashlyticsHelper.h"
#include "engine/base/Strings.h"

using namespace app;

TEST(CrashlyticsHelper, KeepsTheLastCharactersOfEachKey) {
    std::map<std::string, std::string> report;
    CrashlyticsHelper::SetReporter([&](std::string_view key, std::string_view text) { report[std::string(key)] = text; });
    std::string written;
    for (int number = 100; number < 400; number++) {
        const std::string line = engine::Format("{0} экран", number);
        CrashlyticsHelper::LogCustomKey("AppState", line);
        written += line + "\n";
    }
    CrashlyticsHelper::LogCustomKey("AppCommand", "start");
    // The reporter refers to the local map, so it must go before the test ends.
    CrashlyticsHelper::SetReporter(nullptr);

    // 300 lines of 10 characters make 3000, so the kept text begins at 1976, in the middle of a
    // line.
    EXPECT_EQ(report["AppState"], engine::Substring(written, 3000 - 1024));
    EXPECT_EQ(report["AppCommand"], "start\n");
}
