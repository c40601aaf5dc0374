/*
 * Checks the text functions, with Cyrillic samples whose letters take two bytes each so that
 * counting bytes would show, and the change of host on whole addresses.
 */
#include "common/text/StringUtilities.h"
#include "common/text/ReplaceHost.h"
#include <gmock/gmock.h>

using namespace common;
using namespace common::StringUtilities;

TEST(StringUtilities, KnowsEmailAddresses) {
    for (const char* good : {"a.b-c@mail-box.com", "a_1@b.co.uk", "мама@почта.рф"}) EXPECT_TRUE(IsValidEmail(good)) << good;
    for (const char* bad : {"", "a@b", "@b.ru", "a@.ru", "a@b.c", "a@b.info", "a@b.r-u", "a b@c.ru", "a@b@c.ru", "a@b.ru."})
        EXPECT_FALSE(IsValidEmail(bad)) << bad;
    // A million characters, to show that the check does not recurse with the length.
    EXPECT_TRUE(IsValidEmail(std::string(1'000'000, 'a') + "@b.ru"));
}

TEST(StringUtilities, CutsBetweenCharacters) {
    EXPECT_THAT(SplitToChunks("абвгд", 2), testing::ElementsAre("аб", "вг", "д"));
    EXPECT_THAT(SplitToChunks("", 2), testing::IsEmpty());
    EXPECT_EQ(Clamp("абвгде", 3, true), "абв...");
    EXPECT_EQ(Clamp("абвгде", 6, true), "абвгде");
    EXPECT_EQ(Clamp("абвгде", -1, true), "абвгде");
    EXPECT_EQ(Clamp(std::nullopt, 3), "");
    EXPECT_EQ(SeparateBy("кот", "-"), "к-о-т");
}

TEST(ReplaceHost, ChangesNothingButTheHost) {
    // The old host's name also stands in the path, where it must stay.
    EXPECT_EQ(*ReplaceHost("https://a.test:8443/a.test?q=1#f", "B.test"), "https://b.test:8443/a.test?q=1#f");
    // The normal form gives an empty path its "/".
    EXPECT_EQ(*ReplaceHost("http://a.test", "localhost"), "http://localhost/");
    EXPECT_FALSE(ReplaceHost("no address", "localhost"));
    EXPECT_FALSE(ReplaceHost("http://a.test/", "b.test/elsewhere"));
}
