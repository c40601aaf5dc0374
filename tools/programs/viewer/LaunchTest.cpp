/*
 * Checks how launch options are taken out of a word list, and how parameters are laid over a mock
 * record. Both compare whole JSON values, so an entry too many fails as surely as a missing one.
 */
#include "tools/programs/viewer/Launch.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace engine;
using viewer::Launch;

TEST(Launch, TakesItsOwnOptionsAndLeavesTheRest) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "record.json", R"({ "dev": true, "language": "eng" })"));
    // "--at" and its 2 stand between launch options, to show that what is left keeps its order.
    std::vector<std::string> words{"a.png", "--record", folder / "record.json", "--language", "ru",        "--at",
                                   "2",     "--param",  "gameMapLevel=2",       "--param",    "type=beach"};
    const auto launch = Launch::Take(words);
    ASSERT_TRUE(launch) << launch.Why();
    EXPECT_EQ(words, (std::vector<std::string>{"a.png", "--at", "2"}));
    // The option wins over the file's "eng", and the parameter 2 becomes a number while beach
    // stays a string.
    EXPECT_EQ(launch->record, *Json::Parse(R"({ "dev": true, "language": "rus", "displayLanguage": "ru",
                                               "webgame": { "gameParams": { "gameMapLevel": 2, "type": "beach" } } })"));

    // Each list is a copy, since Take changes the words it is given.
    for (std::vector<std::string> wrong : {std::vector<std::string>{"--language", "de"}, {"--param", "a"}, {"--progress"}})
        EXPECT_FALSE(Launch::Take(wrong)) << wrong.front();
}

TEST(Launch, AParameterReplacesTheEntryOfItsNameInTheMockRecord) {
    std::vector<std::string> words{"--param", "type=beach"};
    // The last entry has no name and must come through untouched.
    Json record = *Json::Parse(R"({ "webgame": { "gameParams": { "params": [
        { "name": "size", "value": { "text": "big" } }, { "name": "type", "value": { "text": "snow" } }, { "success": true }] } } })");
    Launch::Take(words)->LayOver(record);
    EXPECT_EQ(record["webgame"]["gameParams"]["params"], *Json::Parse(R"([
        { "name": "size", "value": { "text": "big" } }, { "name": "type", "value": { "text": "beach" } }, { "success": true }])"));
}
