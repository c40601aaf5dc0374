/*
 * Checks that engine.md contains each listed example file word for word, so a change to one needs
 * the same change in the page.
 */
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <gmock/gmock.h>

using namespace engine;

TEST(EnginePage, ShowsTheExampleAsItIsCompiled) {
    const auto docs = PackagedRoot() / "docs";
    for (const char* file : {"Balloon.h", "Balloon.cpp", "resources/Party.json", "BalloonTest.cpp"})
        EXPECT_THAT(*ReadFile(docs / "engine.md"), testing::HasSubstr(*ReadFile(docs / "example" / file))) << file;
}
