/*
 * Parses short command lines and checks the language that results and which words count as values,
 * links or leftovers.
 */
#include "program/Options.h"
#include <gmock/gmock.h>

using namespace program;
using namespace testing;

TEST(Options, TheLanguageIsTheDesktopsUnlessOneIsGiven) {
    setenv("LANGUAGE", "ru_RU:en", 1);
    EXPECT_EQ(Options::Parse({})->language, app::Language::Rus);
    EXPECT_EQ(Options::Parse({"--language", "en"})->language, app::Language::Eng);
    // An unsupported language of the desktop's falls back to English, while as an option it is
    // refused.
    setenv("LANGUAGE", "de", 1);
    EXPECT_EQ(Options::Parse({})->language, app::Language::Eng);
    EXPECT_FALSE(Options::Parse({"--language", "de"}));
}

TEST(Options, AValueIsNeverTakenForAnOptionOrALink) {
    // The first --data is the value of --extra; the last has none and is left over.
    const Options options = *Options::Parse({"--extra", "--data", "--log", "client,UI", "app://x?a=1", "--size", "--data"});
    EXPECT_EQ(options.extra, "--data");
    EXPECT_EQ(options.link, "app://x?a=1");
    EXPECT_THAT(options.logTags, ElementsAre("Client", "UI"));
    EXPECT_THAT(options.others, ElementsAre("--size", "--data"));
    EXPECT_FALSE(Options::Parse({"--log", "Client,Nonsense"}));
}
