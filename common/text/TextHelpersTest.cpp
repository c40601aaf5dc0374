/*
 * Checks the time, date and text helpers, and the conversion of text to enum members.
 */
#include "common/collections/Enumerations.h"
#include "common/text/TextHelper.h"
#include "common/text/TimeHelper.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace common;
using namespace std::chrono_literals;

TEST(TimeHelper, ShowsMinutesAndSecondsOnly) {
    // This is 65 whole seconds; the remaining 999 ms are dropped, not rounded up.
    EXPECT_EQ(TimeHelper::TimeToString(65'999), "01:05");
    EXPECT_EQ(TimeHelper::TimeToString(3'600'000), "00:00");
}

TEST(DateTimeUtils, TakesReadingsAsTheyAreWhateverTheDevicesZone) {
    // POSIX writes the sign the other way round: MSK-3 is three hours ahead of UTC. tzset makes
    // the C library take up the change.
    setenv("TZ", "MSK-3", 1);
    tzset();
    const DateTime reading = *DateTime::From(1970, 1, 2, 0, 0, 0, DateTime::Zone::Local);
    // One day after the epoch. Taken as local time, the reading would give 75,600.
    EXPECT_EQ(DateTimeUtils::DateToTimeStamp(reading), 86'400);
    EXPECT_EQ(DateTimeUtils::ConvertFromDateTimeOffset(reading, 0h).ToIso(), "1970-01-02T00:00:00Z");
    EXPECT_EQ(DateTimeUtils::ConvertFromDateTimeOffset(reading, 3h).ToIso(), "1970-01-02T00:00:00+03:00");
    EXPECT_EQ(DateTimeUtils::ConvertFromDateTimeOffset(reading, 5h).ToIso(), "1970-01-02T00:00:00");
}

TEST(TextHelper, TheLongestLineIsTheFirstWithTheMostCharacters) {
    // "ёжик" has four letters in eight bytes, so a count of bytes would choose it.
    EXPECT_EQ(TextHelper::GetMaxLine("ёжик\nhorse\nmouse"), "horse");
}

NAMED_ENUM(Pet, Cat = 1, Dog = 2);

TEST(EnumConverter, GivesOnlyMembers) {
    for (const char* text : {"dOG", " 2 "}) EXPECT_EQ(EnumConverter::TryConvertStringToEnum<Pet>(text), Pet::Dog);
    // "0" and "3" are numbers, but no member has them.
    for (const char* text : {"", "0", "3", "Fox"}) EXPECT_FALSE(EnumConverter::TryConvertStringToEnum<Pet>(text)) << text;
}
