/*
 * Checks that codes and names are read whatever their case and blanks, and that unknown ones are
 * warned of.
 */
#include "app/records/ISO639_1.h"
#include "common/log/LogRecorder.h"
#include <gtest/gtest.h>

using namespace app;

TEST(ISO639_1, ReadsLooselyAndFallsBackToEnglishWithAWarning) {
    common::LogRecorder log;
    EXPECT_EQ(ISO639_1::LanguageNameToISOCode(" rus "), "ru");
    EXPECT_TRUE(ISO639_1::IsISOCode(" EN"));
    EXPECT_FALSE(ISO639_1::IsISOCode(""));
    EXPECT_EQ(log.Count("Unhandled"), 0);

    EXPECT_EQ(ISO639_1::LanguageNameToISOCode("fra"), "en");
    EXPECT_EQ(ISO639_1::LanguageToISOCode(Language{}), "en");
    EXPECT_FALSE(ISO639_1::IsISOCode("fr"));
    // One warning from each of the three calls above.
    EXPECT_EQ(log.Count("Unhandled"), 3);
}
