/*
 * Checks the age table, the starting progress of the test provider and the level list of the
 * tutorial day.
 */
#include "kit/minigame/FixedProviders.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace kit;

TEST(ProgressProviders, ReduceEveryAgeToOneWithContent) {
    // 5, 12, 18 and -1 have no case of their own in the switch and end at its fallback, 10.
    for (const auto& [stored, reduced] : {std::pair{0, 0}, {5, 10}, {10, 13}, {12, 10}, {14, 14}, {17, 15}, {18, 10}, {-1, 10}})
        EXPECT_EQ(int(ReduceChildAgeCategory(common::AgeCategoryV2_0(stored))), reduced) << stored;
}

TEST(ProgressProviders, OneForTestsStartsPastTheTutorialUnlessItIsGivenAProgress) {
    using Start = ProgressProviderTest::Start;
    const auto progressOf = [](const Start& start) {
        // The lambda returns a copy, because the provider that holds the record is gone after this
        // statement.
        return dynamic_cast<const ReadingProgress&>(*ProgressProviderTest(ContentType::Reading, {}, start).GetProgress());
    };
    const ReadingProgress fresh = progressOf({1, 2, 7}), given = progressOf({1, 2, 7, R"({"CurrentStage": 5})"});
    EXPECT_EQ(std::tuple(fresh.CurrentStage, fresh.LastLevelIndex, fresh.TutorialLevelCompleted), std::tuple(2, 7, true));
    // The given JSON replaces all three numbers, so the level index is 0 and not 7.
    EXPECT_EQ(std::tuple(given.CurrentStage, given.LastLevelIndex, given.TutorialLevelCompleted), std::tuple(5, 0, false));
}

TEST(ProgressProviders, TheTutorialDayIsSizesAndThenTheFirstLevelTwice) {
    const TestScene scene;
    ProgressProviderTutorial tutorial(*Json::Parse(R"({"Levels": ["first", "second"], "Sizes": [1], "Other": 1})"));
    const Json config = *tutorial.GetConfig().Answer();
    EXPECT_EQ(config.FindPath("Levels[0]..Size")->AsInteger(), 3);
    EXPECT_EQ(config["Levels"].Items(), (Json::List{config["Levels"].Items().front(), "first", "first"}));
    // "Levels" and "Sizes" remain; "Other" isn't among the members that are carried over.
    EXPECT_EQ(config.Entries().size(), 2u);
}
