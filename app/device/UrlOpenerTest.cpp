/*
 * Installs an opener that records addresses instead of opening them, offers seven and compares
 * what came through.
 */
#include "app/device/UrlOpener.h"
#include <gmock/gmock.h>

using namespace app;

TEST(UrlOpener, OpensOnlyWebAndMailAddresses) {
    std::vector<std::string> opened;
    UrlOpener::SetOpener([&](const std::string& url) { return opened.push_back(url), engine::Result<>(); });
    for (const char* url :
         {"https://a.test/b c", "mailto:help@a.test", "file:///etc/passwd", "/bin/sh", "--manual", "ssh://a.test", ""})
        (void)UrlOpener::Open(url);
    // The lambda refers to the local vector, so it is taken out before the vector goes.
    UrlOpener::SetOpener({});
    EXPECT_THAT(opened, testing::ElementsAre("https://a.test/b%20c", "mailto:help@a.test"));
}
