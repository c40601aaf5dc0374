/*
 * Checks the drawing of levels, the weighing of bubbles, the order of stages and the naming of
 * mistakes. As chance picks what a level holds, levels are drawn many times over and passed to
 * helpers: one asserts that a level can be balanced, another plays it with random right sums. The
 * configuration is either the packaged one or a short text, which holds the stage under test and a
 * sorter of sevens to fall back on.
 */
#include "engine/base/Random.h"
#include "engine/base/TestLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/balance/rules/ErrorsChecker.h"
#include "games/balance/rules/Generator.h"
#include "games/balance/rules/Stages.h"
#include "games/shared/testing/Eyes.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace balance;
using enum common::AgeCategoryV2_0;

namespace {

const std::vector<int> shapeIds{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16};

// Parsed anew on each call, so a test may change its copy, as the one about ages does.
FunnyMathConfig Packaged() {
    return *FromJsonText<FunnyMathConfig>(
        *ReadFile(PackagedRoot() / "app/package/json-storage-staticdatagamesurls/Rus/math.json"));
}

// The given stage is the second; the first is a sorter of sevens.
FunnyMathConfig WithStage(const std::string& members) {
    // The members are spliced in after the stage's number, so they must be bare JSON members with
    // no comma at the end. The null between the stages puts a gap into each list built here.
    return *FromJsonText<FunnyMathConfig>(
        R"({ "ColorInfos": [{ "Code": "r", "Brightness": 1, "Hex": "#FF0000" }], "StagesConfigs": [
        { "Stage": 1, "StageType": "Numbers", "IsSorter": true, "ObjectConfigs": [{ "RandomValues": [7] }] }, null,
        { "Stage": 2, )" +
        members + "}]}");
}

// An assertion that fails here ends this helper and not the test, so callers that draw in a loop
// wrap it in ASSERT_NO_FATAL_FAILURE.
void ExpectPlayable(const LevelInfo& level) {
    ASSERT_THAT(level.PlatformInfos.size(), testing::AllOf(testing::Ge(1u), testing::Le(3u)));
    for (const PlatformInfo& platform : level.PlatformInfos) {
        ASSERT_THAT(platform.ObjectInfos.size(), testing::AllOf(testing::Ge(1u), testing::Le(3u)));
        // An empty platform must not be balanced already, or it would be solved before a bubble is
        // pinned.
        ASSERT_NE(platform.Weight({}), 0);
        ASSERT_EQ(platform.Weight(platform.ObjectInfos), 0);
    }
}

// Right sums of these for a platform, none of them with more bubbles than it has slots.
std::vector<Objects> RightSums(const PlatformInfo& platform, const Objects& free) {
    std::vector<Objects> sums;
    // Each bit of the number stands for one free bubble: 5 is binary 101 and takes the first and
    // the third. It starts at 1 to leave out the empty choice. Three platforms of three slots give
    // 9 bubbles, so 511 choices at most.
    for (unsigned chosen = 1; chosen < 1u << free.size(); ++chosen) {
        Objects sum;
        for (std::size_t i = 0; i < free.size(); ++i)
            if (chosen >> i & 1) sum.push_back(free[i]);
        if (sum.size() <= platform.ObjectInfos.size() && platform.Weight(sum) == 0) sums.push_back(sum);
    }
    return sums;
}

// Makes right sums by chance, one after another. Whether all platforms got one, and none of it was taken for a mistake.
bool AddsItsWayThrough(LevelInfo level) {
    // The bubbles of all platforms lie in one pool, so a sum made for one platform can use up what
    // another was drawn with.
    Objects free;
    for (const PlatformInfo& platform : level.PlatformInfos)
        free.insert(free.end(), platform.ObjectInfos.begin(), platform.ObjectInfos.end());
    // The order matters for what is left in the pool, so each play takes the platforms in a new
    // one. The level is passed by value for this.
    Shuffle(level.PlatformInfos);
    for (const PlatformInfo& platform : level.PlatformInfos) {
        const std::vector<Objects> sums = RightSums(platform, free);
        if (sums.empty()) return false;
        Objects laid;
        for (const ObjectInfo& one : Random(sums)) {
            // A sum can be right and still be refused here: on a platform of 2, 2 and 1, the sum 3
            // and 2 weighs 0, but no slot wants the 3. Levels must be drawn so that this cannot
            // come up.
            if (!platform.Wants(one, laid)) return false;
            laid.push_back(one);
            // One bubble leaves the pool for each one laid, whichever of equal weight comes first.
            // There is such a bubble, because the sum was picked from this pool.
            free.erase(std::ranges::find_if(free, [&](const ObjectInfo& other) { return other.Weight == one.Weight; }));
        }
    }
    return true;
}

}

TEST(BalanceGenerator, WhoeverMakesOnlyRightSumsFinishesEveryLevelAndIsNeverCorrected) {
    const FunnyMathConfig config = Packaged();
    for (int stage = 24; stage <= config.GetLastStage(); ++stage)
        for (int draw = 0; draw < 60; ++draw) {
            const LevelInfo level = GenerateLevel(config, stage, shapeIds);
            // Stages from 24 on may give sorters too, which have no sums to make.
            if (level.Kind != LevelKind::Numbers) continue;
            std::set<int> values;
            for (const PlatformInfo& platform : level.PlatformInfos) {
                ASSERT_GE(platform.ObjectInfos.size(), 2u) << stage;
                for (const ObjectInfo& one : platform.ObjectInfos) values.insert(*one.Value);
            }
            // With several platforms and a single value, any bubble would do anywhere. One
            // platform alone is let off.
            ASSERT_TRUE(level.PlatformInfos.size() == 1 || values.size() > 1) << stage << " leaves nothing to choose";
            for (int child = 0; child < 20; ++child) ASSERT_TRUE(AddsItsWayThrough(level)) << stage;
        }
}

TEST(BalanceGenerator, EveryPackagedStageGivesLevelsOfItsKindWhosePlatformsDiffer) {
    const FunnyMathConfig config = Packaged();
    TestLog log;
    for (int stage = 1; stage <= config.GetLastStage(); ++stage)
        for (int draw = 0; draw < 100; ++draw) {
            SCOPED_TRACE(stage);
            const LevelInfo level = GenerateLevel(config, stage, shapeIds);
            ASSERT_NO_FATAL_FAILURE(ExpectPlayable(level));
            ASSERT_EQ(level.Kind == LevelKind::Shapes, stage < 24);
            // Dots belong to stages 24 to 47. Stages 48 to 53 may draw either way, so they are
            // left out of this check.
            if (stage < 48 || stage > 53) ASSERT_EQ(level.MaxDotsInSign > 0, stage >= 24 && stage < 48);
            // On levels that sort, the first object of one platform must not fit another, or a
            // bubble would have two right places.
            for (const PlatformInfo& one : level.PlatformInfos)
                for (const PlatformInfo& other : level.PlatformInfos)
                    if (one.Sorts() && &one != &other) ASSERT_FALSE(one.Wants(other.ObjectInfos[0], {}));
            std::vector<Color> colors;
            for (const PlatformInfo& platform : level.PlatformInfos)
                for (const ObjectInfo& one : platform.ObjectInfos) colors.push_back(one.Color);
            shared::ExpectAllToldApart(colors);
        }
    // A stage that had to be replaced would have been logged, so silence shows that each one
    // served by itself.
    EXPECT_EQ(log.Logged("Funny Math"), 0);
}

TEST(BalanceGenerator, NoStageMostlyDrawsTheSameLevel) {
    const FunnyMathConfig config = Packaged();
    for (int stage = 24; stage <= config.GetLastStage(); ++stage) {
        // The key is the bag of numbers on the level, so the same numbers in another order or on
        // other platforms count as the same draw.
        std::map<std::multiset<int>, int> drawn;
        for (int draw = 0; draw < 100; ++draw) {
            const LevelInfo level = GenerateLevel(config, stage, shapeIds);
            std::multiset<int> values;
            for (const PlatformInfo& platform : level.PlatformInfos)
                for (const ObjectInfo& one : platform.ObjectInfos) values.insert(*one.Value);
            // It fails as soon as one bag turns up for the 50th time in 100 draws.
            ASSERT_LT(++drawn[values], 50) << stage;
        }
    }
}

TEST(BalanceGenerator, GivesALevelWhateverAStageSays) {
    const std::string numbers = R"("StageType": "Numbers", )", shapes = R"("StageType": 0, )";
    // The flag says whether stage 2 itself is played. Where it is false, the level must come from
    // stage 1.
    const std::pair<std::string, bool> stagesAndWhetherTheyServe[] = {
        {numbers + R"("ObjectConfigs": [{ "RandomValues": [0] }])", false},
        {numbers + R"("ObjectConfigs": [{ "RandomValues": [] }])", false},
        {numbers + R"("ObjectConfigs": [{ "RandomValues": [-2147483648] }])", false},
        {numbers + R"("PlatformsCount": 4, "ObjectConfigs": [{ "RandomValues": [1] }])", false},
        {numbers + R"("IsSorter": true)", false},
        {numbers +
             R"("PlatformsCount": 2, "ObjectConfigs": [{ "RandomValues": [1] }, { "RandomValues": [1], "ExcludeValues": [1, 9, 0] }])",
         true},
        {numbers + R"("NegativeWeightsChance": 0.5, "ObjectConfigs": [{ "RandomValues": [1] }, { "RandomValues": [1] }])", true},
        {shapes + R"("ObjectConfigs": [{}, {}, {}, {}])", false},
        {shapes + R"("ObjectConfigs": [{ "RepeatShape": 1, "RepeatColor": 2, "RepeatColorCode": 3, "RepeatSize": 4 }])", true},
        {shapes +
             R"("ObjectConfigs": [{ "RandomShapesIds": [99], "RandomColors": "x7" }, { "FullRandomColors": true, "ExcludeColors": [1] }])",
         true},
    };
    TestLog log;
    for (const auto& [stage, serves] : stagesAndWhetherTheyServe)
        for (int draw = 0; draw < 20; ++draw) {
            SCOPED_TRACE(stage);
            const LevelInfo level = GenerateLevel(WithStage(stage), 2, shapeIds);
            ASSERT_NO_FATAL_FAILURE(ExpectPlayable(level));
            // A 7 in the first slot gives away the fallback. Shapes have no value, and an empty
            // optional differs from 7, so they count as served.
            ASSERT_EQ(level.PlatformInfos[0].ObjectInfos[0].Value != 7, serves);
        }
    // With no stages at all there is nothing near to take, and the level must be playable even so.
    ExpectPlayable(GenerateLevel({}, 1, shapeIds));
}

TEST(BalanceRules, AWrongBubbleWeighsAgainstASorterButCountsInASum) {
    const auto number = [](int value, int weight) { return ObjectInfo{.Weight = weight, .Value = value, .Size = value}; };
    const PlatformInfo heavySorter{LevelKind::Sorter, {number(4, -1), number(4, -1)}};
    // The two wanted weights of -1 make it start at 2. A right 4 adds its -1 and leaves 1; a wrong
    // 5 has its sign turned, adds 1 and gives 3.
    EXPECT_EQ(heavySorter.Weight({number(4, -1)}), 1);
    EXPECT_EQ(heavySorter.Weight({number(5, -1)}), 3);

    const PlatformInfo sum{LevelKind::Numbers, {number(2, 2), number(2, 2), number(1, 1)}};
    // In a sum the 5 counts as it is: -5 + 5 is 0, though no slot holds a 5.
    EXPECT_EQ(sum.Weight({number(5, 5)}), 0);
    // One 2 is laid and the second is still missing; once both are laid, just the 1 is.
    EXPECT_TRUE(sum.Wants(number(2, 2), {number(2, 2)}));
    EXPECT_FALSE(sum.Wants(number(2, 2), {number(2, 2), number(2, 2)}));
}

TEST(BalanceStages, StartByAgeAndGoOnOnlyAfterALevelWithoutErrors) {
    FunnyMathConfig config = Packaged();
    EXPECT_EQ(NewProgress(config, None).CurrentStage, 1);
    EXPECT_EQ(NewProgress(config, Age_4_5).CurrentStage, 24);

    const int last = config.GetLastStage();
    // The last two stages get two levels each for this age, so a few steps reach the end.
    config.AgesConfig.StageDiapasons = {{last - 1, last, Age_5_6, {{Age_5_6, 2}}}};
    kit::FunnyMathProgress progress = NewProgress(config, Age_5_6);
    // The first step ends the tutorial and moves nothing, the second has errors and repeats the
    // level. After two levels the stage goes up, and on the last stage the levels start over at 1.
    const std::tuple<bool, int, int> errorsThenStageAndLevel[] = {{false, last - 1, 1}, {true, last - 1, 1}, {false, last - 1, 2},
                                                                  {false, last, 1},     {false, last, 2},    {false, last, 1}};
    for (const auto& [errors, stage, level] : errorsThenStageAndLevel) {
        Advance(progress, config, Age_5_6, errors);
        EXPECT_EQ(std::pair(progress.CurrentStage, progress.CurrentLevel), std::pair(stage, level));
    }
}

// Pins are right (+), wrong in a sum (-) or wrong in a sorter (s); the answers are too Many, Repeatedly and Sorter.
TEST(BalanceErrors, AreNamedInTheirOrder) {
    const std::pair<std::string, std::string> pinsAndAnswers[] = {
        {"---------", "..R.MR..M"}, {"++++++-", "......M"}, {"s+ss", "S.SS"}, {"++---", "....M"}, {"sss", "SSR"}};
    for (const auto& [pins, expected] : pinsAndAnswers) {
        // What a pin is answered depends on those before it, so each row gets a new checker.
        ErrorsChecker checker;
        std::string answers;
        // The answer's number picks the letter, so the string must keep the order of the enum; the
        // dot is for no error.
        for (const char pin : pins) answers += ".MRS"[int(checker.CheckPinActionAndGetError(pin == '+', pin == 's', 4))];
        EXPECT_EQ(answers, expected) << pins;
    }
}
