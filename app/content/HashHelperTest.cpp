/*
 * Checks the digest against the published SHA-256 test value for "abc".
 */
#include "app/content/HashHelper.h"
#include <gtest/gtest.h>

TEST(HashHelper, GivesTheStandardDigestInLowerCase) {
    EXPECT_EQ(app::HashHelper::GetHashSha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}
