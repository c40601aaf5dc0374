/*
 * Parses small pictures written in place and checks what comes out, then checks that texts which
 * are no picture are refused, and that the lights of six colours can be told apart.
 */
#include "games/shared/fireflies/ConstuctorConfig.h"
#include "games/shared/testing/Eyes.h"
#include <gmock/gmock.h>

using namespace shared;
using testing::ElementsAre;

TEST(ConstuctorConfig, ReadsSlotsLinesAndTheLastListOfColours) {
    // The second colour list must replace "green", type 7 must count as double, and the empty
    // field must not shift x and y.
    const auto config = ConstuctorConfig::Parse(R"([{ "fireflycolors": "green" },
        { "fireflycolors": "red,blue", "slot": "1,0,gray,filler,30,40", "line": "30,40,60,45,1" }, { "slot": "2,7,orange,,50,50" }])");
    ASSERT_TRUE(config) << config.Why();
    EXPECT_THAT(config->FirefliesColors, ElementsAre("red", "blue"));
    EXPECT_EQ(config->Slots.at(0).Position, (engine::Vector{30, 40}));
    EXPECT_THAT(config->Slots.at(0).Wants(), ElementsAre(""));
    EXPECT_THAT(config->Slots.at(1).Wants(), ElementsAre("red", "yellow"));
    EXPECT_EQ(config->Lines.at(0).Id, 1);
    EXPECT_EQ(config->Lines.at(0).Position2, (engine::Vector{60, 45}));
}

TEST(ConstuctorConfig, RefusesWhatIsNoPicture) {
    // In turn: no JSON, no list, no object, a slot without y, and a fraction where a whole number
    // is needed.
    for (const char* text : {"", "{}", "[1]", R"([{ "slot": "1,0,red,0,30" }])", R"([{ "line": "1,2,3,4.5,1" }])"})
        EXPECT_FALSE(ConstuctorConfig::Parse(text)) << text;
}

TEST(LightOf, LetsEveryChildTellFirefliesAndTheirFlowersApart) {
    std::vector<engine::Color> lights;
    for (const char* name : {"red", "green", "blue", "yellow", "orange", "violet"}) lights.push_back(LightOf(name));
    ExpectAllToldApart(lights);
}
