#include "engine/base/DateTime.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace std::chrono_literals;

namespace {

DateTime At(std::string_view text) {
    return DateTime::Parse(text).value();
}

}

TEST(DateTime, ReadsAndWritesIsoTexts) {
    setenv("TZ", "TEST-3", 1);
    const std::pair<const char*, const char*> cases[] = {
        {"2024-02-29", "2024-02-29T00:00:00"},
        {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
        {"2024-05-01T13:04:50.250000009Z", "2024-05-01T13:04:50.25Z"},
        {"2024-12-31T23:30-0130", "2025-01-01T04:00:00+03:00"},
    };
    for (const auto& [read, written] : cases) EXPECT_EQ(At(read).ToIso(), written);
    for (const char* text : {"", "2023-02-29", "2024-5-1", "2024-05-01T24:00", "2024-05-01T10:00:00Zx", "0000-01-01"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
}

TEST(DateTime, KnowsZonesAndEpochs) {
    setenv("TZ", "TEST-3", 1);
    DateTime::SetNow(At("2024-05-01T22:05:00Z"));
    EXPECT_EQ(DateTime::Now().ToString("yyyy'-'MM'-'dd'T'H:mm 'day'"), "2024-05-02T1:05 day");
    EXPECT_EQ(DateTime::Now(), DateTime::UtcNow());
    EXPECT_EQ(At("1970-01-01T03:00:10").UnixSeconds(), 10);
    EXPECT_EQ(DateTime::FromUnixSeconds(0)->Ticks(), 621355968000000000);
    EXPECT_FALSE(DateTime::FromUnixSeconds(INT64_MAX));
    DateTime::SetNow(std::nullopt);
}

TEST(DateTime, CountsInTheCalendar) {
    EXPECT_EQ(At("2024-02-29T10:00").AddYears(-1), At("2023-02-28T10:00"));
    EXPECT_EQ(At("2024-12-31").AddMonths(2), At("2025-02-28"));
    EXPECT_EQ(At("2024-03-01T05:00").Date() - At("2024-02-28"), 48h);
    EXPECT_EQ(At("2024-05-01").DayOfWeek(), 3);
    EXPECT_EQ(DateTime().AddDays(-1), DateTime());
    EXPECT_EQ(DateTime().AddDays(1e30).Year(), 9999);
}
