/*
 * Checks addresses against text written by hand, mostly by way of ToString, so that a change to
 * the normal form shows up in the first table.
 */
#include "engine/network/Url.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Url, IsReadIntoItsNormalForm) {
    // In "50%/a\.." the backslash is one more character to encode, so "a\.." is a single segment
    // and its dots remove nothing.
    const std::pair<const char*, const char*> cases[] = {
        {"HTTPS://CDN.Example.Test:443", "https://cdn.example.test/"},
        {" http://u:p@h:8179/a b/я?q=1 2#f ", "http://u:p@h:8179/a%20b/%D1%8F?q=1%202#f"},
        {"http://h/a/./b/../../../c/..", "http://h/"},
        {"http://h/a/%2e%2E/%2E%2e/b%2fc%41", "http://h/b%2FcA"},
        {"http://h/50%/a\\..", "http://h/50%25/a%5C.."},
        {"http://[::1]:80/a//b", "http://[::1]/a//b"},
        {"file:///tmp/a", "file:///tmp/a"},
        {"no address", "none"},
        {"x:../../../y", "none"},
        {"http:///a", "none"},
        {"http://a b/", "none"},
        {"http://h:65536/", "none"},
        {"http://evil\\@good/", "none"},
    };
    for (const auto& [text, normal] : cases) {
        const auto url = Url::Parse(text);
        // A refused address reads as "none", so good and bad ones share a table.
        EXPECT_EQ(url ? url->ToString() : "none", normal) << text;
    }
}

TEST(Url, ResolvesLinks) {
    // "g" takes the place of the last segment, "d"; "?y" keeps the path, and "#s" the query as
    // well. The third ".." of "../../../g" finds nothing left to remove.
    const Url page = *Url::Parse("http://a/b/c/d?q#old");
    const std::pair<const char*, const char*> cases[] = {
        {"g", "http://a/b/c/g"},    {"../../../g", "http://a/g"}, {"/g?x=a:b", "http://a/g?x=a:b"}, {"//g", "http://g/"},
        {"?y", "http://a/b/c/d?y"}, {"#s", "http://a/b/c/d?q#s"}, {"mailto:a@b", "mailto:a@b"},
    };
    for (const auto& [link, whole] : cases) EXPECT_EQ(page.Resolve(link)->ToString(), whole) << link;
}

TEST(Url, APercentSignInAFileNameSurvives) {
    // The "%" is written as "%25", so the address holds "%2520" and decoding it once gives "%20"
    // back.
    const auto url = Url::Parse(Url::OfFile("/cache/a%20b #1.ogg").ToString());
    EXPECT_EQ(PercentDecode(url->path), "/cache/a%20b #1.ogg");
}

TEST(Url, OnlyTrueLoopbackHostsAreLoopback) {
    EXPECT_TRUE(Url::Parse("http://127.0.0.1:1/")->IsLoopback());
    EXPECT_TRUE(Url::Parse("http://cdn.localhost/")->IsLoopback());
    EXPECT_FALSE(Url::Parse("http://notlocalhost/")->IsLoopback());
    EXPECT_FALSE(Url::Parse("http://127.0.0.1.example.test/")->IsLoopback());
}

TEST(Url, AZeroByteEndsNoHost) {
    using namespace std::literals;
    // The sv suffix keeps the zero byte and what follows it; a plain literal would end at "[::1".
    EXPECT_FALSE(Url::Parse("http://[::1\0.evil.test]/"sv));
}
