/*
 * Tests the level generator, the course through the levels, the JSON defaults and the ranking of
 * voices. Stars wraps a piece of JSON into a level and generates it with the tables of the
 * packaged configuration. Flowing and IsTrue turn a row into something that can be compared: a
 * pattern of marks and a verdict. As rows are random, two of the tests repeat the draw and check
 * what must hold for each one.
 */
#include "engine/base/Strings.h"
#include "engine/base/TestLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/ordering/rules/Course.h"
#include "games/ordering/rules/Generator.h"
#include "games/ordering/rules/SyntaxVoiceStateController.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace ordering;
using testing::ElementsAre;

namespace {

SyntaxConfig Packaged() {
    return *FromJsonText<SyntaxConfig>(
        *ReadFile(PackagedRoot() / "app/package/json-storage-staticdatagamesurls/Rus/syntax.json"));
}

std::shared_ptr<SyntaxLevelConfigBase> LevelOf(const std::string& members) {
    return *FromJsonText<std::shared_ptr<SyntaxLevelConfigBase>>("{" + members + "}");
}

StarInfos Stars(const std::string& members) {
    static const SyntaxConfig config = Packaged();
    return GenerateStars(config, *LevelOf(members));
}

std::string Flowing(const StarInfos& stars) {
    std::string marks;
    for (const SyntaxStarInfo& star : stars) marks += star.IsFlowing ? 'x' : '.';
    return marks;
}

// Read as a teacher would: a rising row, a true sum or a true comparison.
bool IsTrue(const StarInfos& row) {
    const auto at = [&](int i) { return row[i].Text.empty() ? row[i].Amount() : std::atoi(row[i].Text.c_str()); };
    const auto isSign = [](const SyntaxStarInfo& star) { return star.role == SyntaxStarInfo::Role::Sign; };
    // Without signs the row must rise strictly: an equal neighbour is enough to make it false, as
    // in 1, 2, 2.
    if (std::ranges::none_of(row, isSign))
        return std::ranges::adjacent_find(row, std::greater_equal(), &SyntaxStarInfo::Amount) == row.end();
    for (std::size_t i = 0; i < row.size(); ++i)
        if (isSign(row[i]) != bool(i % 2)) return false;
    const std::string& sign = row[1].Text;
    if (row.size() == 3) return sign == "<" ? at(0) < at(2) : at(0) > at(2);
    return row[3].Text == "=" && at(4) == (sign == "+" ? at(0) + at(2) : at(0) - at(2));
}

}

TEST(OrderingGenerator, APackagedLevelAcceptsExactlyTheRowsThatAreTrue) {
    const SyntaxConfig config = Packaged();
    ASSERT_GE(config.Levels.size(), 30u);
    for (std::size_t level = 0; level < config.Levels.size(); ++level)
        for (int draw = 0; draw < 30; ++draw) {
            SCOPED_TRACE(level + 1);
            const StarInfos stars = GenerateStars(config, *config.Levels[level]);
            ASSERT_TRUE(!stars.empty() && IsTrue(stars));
            std::vector<int> flowing;
            for (std::size_t i = 0; i < stars.size(); ++i)
                if (stars[i].IsFlowing) flowing.push_back(int(i));
            // The places start in rising order, so next_permutation goes through each other order
            // and then ends: with three flowing stars, five. The unchanged row was checked above.
            for (std::vector<int> order = flowing; std::ranges::next_permutation(order).found;) {
                StarInfos row = stars;
                for (std::size_t i = 0; i < order.size(); ++i) row[flowing[i]] = stars[order[i]];
                // The slots must accept a row exactly when it is true. A false row that fits fails
                // the test, and so does a true one that does not.
                ASSERT_EQ(std::ranges::equal(row, stars, &SyntaxStarInfo::FitsSlotOf), IsTrue(row));
            }
        }
}

// All three numbers turn into dots, and 12 is cut to 9, so the last two look the same while 8
// stays apart.
TEST(OrderingGenerator, StarsThatLookAlikeStandForEachOther) {
    const StarInfos stars =
        Stars(R"("LevelType": "Numbers", "SwapToPoints": true, "NearestRandom": true, "RandomSwapStarCountMax": 9,
                                     "StarConfigs": [{ "Size": 8 }, { "Size": 9 }, { "Size": 12 }])");
    EXPECT_TRUE(stars[2].FitsSlotOf(stars[1]));
    EXPECT_FALSE(stars[0].FitsSlotOf(stars[1]));
}

TEST(OrderingGenerator, ChoosesTheFlowingStars) {
    const std::string seven =
        R"("LevelType": 4, "StarConfigs": [{"Size": 1}, {"Size": 1}, {"Size": 1}, {"Size": 1}, {"Size": 1}, {"Size": 1},
                                                                 {"Size": 1}], "FlowingConfig": )";
    // The second case allows three but gets two: places 0, 2, 4 and 6 are even, and half of those
    // four flow. The third has a run of two and one extra. The fourth cuts a run of 99 to 6, as
    // the last star stays. In the fifth no star is swapped, so all match.
    const std::pair<std::string, std::string> configsAndPatterns[] = {
        {R"({ "FlowingType": "Simple", "FlowingObjectIds": [2, 7, 8] })", R"(\.x\.{4}x)"},
        {R"({ "FlowingType": "Regular", "RandomFlowingStarCountMax": 3 })", R"((\.\.)*x\.(\.\.)*x(\.\.)*)"},
        {R"({ "FlowingType": "Regular", "NearestFlowingStarCount": 2, "RandomFlowingStarCountMax": 3 })",
         R"(\.*(xx\.+x|x\.+xx)\.+)"},
        {R"({ "FlowingType": "Regular", "NearestFlowingStarCount": 99 })", R"(x{6}\.)"},
        {R"({ "FlowingType": "Complicated" })", "x{7}"},
        {"null", R"(\.*x\.*)"}}; // or it could never be finished
    for (const auto& [flowing, pattern] : configsAndPatterns)
        for (int draw = 0; draw < 30; ++draw) ASSERT_THAT(Flowing(Stars(seven + flowing)), testing::MatchesRegex(pattern));
}

// Each level breaks another rule: no stars, a size over the largest, nothing greater than 5, a
// first star that refers to itself, an amount beyond int, a sum of two terms below 2, a term that
// is not listed, and two different counts of dots with 1 the largest. Each leaves one line in the
// log, hence 8.
TEST(OrderingGenerator, RefusesLevelsThatCannotBeBuilt) {
    TestLog log;
    for (const std::string level :
         {R"("LevelType": "Sizes")", R"("LevelType": "Sizes", "StarConfigs": [{ "Size": 6 }])",
          R"("LevelType": "Sizes", "StarConfigs": [{ "Size": 5 }, { "RandomSizeIds": [5], "GreaterObjectId": 1 }])",
          R"("LevelType": "Points", "StarConfigs": [{ "ObjectIdTerm1": 1 }])",
          R"("LevelType": "Numbers", "StarConfigs": [{ "Size": 1 }, { "ObjectIdTerm1": 1, "Term2": 2147483647 }])",
          R"("LevelType": "Examples", "MaxFigure": 5, "ObjectIdsForSum": [1, 2], "LessEqual": true, "FigureForEquality": 2)",
          R"("LevelType": "Examples", "MaxFigure": 5, "ObjectIdsForSum": [3], "StarConfigs": [{}])",
          R"("LevelType": "Inequalities", "MaxRandomPointCount": 1, "StarConfigs": [{}])"})
        EXPECT_THAT(Stars(level), testing::IsEmpty()) << level;
    EXPECT_EQ(log.Logged("cannot be played"), 8);
}

// An absent member stays 0 in a plain read and becomes -1 with populateDefaults. Written with
// omitDefaults, an ObjectIdTerm1 of 1 vanishes, though BuildCounted takes it as a reference to the
// first star, so reader and writer need the same rules.
TEST(OrderingConfig, DeclaredDefaultsHoldOnlyUnderTheRulesOfTheBackEnd) {
    const JsonRules backEnd{.ignoreNulls = true, .omitDefaults = true, .populateDefaults = true};
    const std::string regular = R"({ "FlowingType": "Regular" })";
    EXPECT_EQ(FromJsonText<SyntaxFlowingConfigRegular>(regular)->NearestFlowingStarCount, 0);
    EXPECT_EQ(FromJsonText<SyntaxFlowingConfigRegular>(regular, backEnd)->NearestFlowingStarCount, -1);
    EXPECT_EQ(ToJsonText(SyntaxStarConfigPoints{{.ObjectIdTerm1 = 1}}, backEnd), "{}");
}

TEST(OrderingCourse, StartsByTheChildsOwnAge) {
    Course course;
    ASSERT_TRUE(course.Load(Packaged()));
    std::vector<int> levels;
    for (const int age : {-1, 3, 4, 5, 6, 7}) {
        course.StartAfresh(age);
        // Ends the tutorial, during which LevelNumber would give 1 for any age.
        course.Advance();
        levels.push_back(course.LevelNumber());
    }
    EXPECT_THAT(levels, ElementsAre(1, 1, 4, 10, 19, 29));
}

TEST(OrderingCourse, SkipsBadLevelsRepeatsFailedOnesAndGoesOnPastTheLast) {
    TestLog log;
    SyntaxConfig config = Packaged();
    config.ErrorHandlingLevelMistakeCountMax = 2;
    // The first level has no stars and cannot be built, and the null is dropped by Load. With the
    // two added below the course has levels 1 to 3, of which 2 is the first that can be played.
    config.Levels = {LevelOf(R"("LevelType": "Sizes", "Stage": 1)"), nullptr};
    Course course;
    EXPECT_FALSE(course.Load(config));

    for (const int stage : {1, 2})
        config.Levels.push_back(
            LevelOf(Format(R"("LevelType": "Sizes", "Stage": {0}, "StarConfigs": )", stage) + R"([{"Size": 1}])"));
    ASSERT_TRUE(course.Load(config));
    course.StartAfresh(-1);
    EXPECT_EQ(Flowing(course.DrawLevel()), ".xx.");
    course.Advance();
    // Level 2 is followed by 3, where the new stage turns InstantUnpin on and the second mistake
    // reaches the limit of 2. So 3 is repeated, and after it the place stays at 4, past the end,
    // where any level is drawn.
    const std::tuple<int, bool, int> levelThenInstantThenMistakes[] = {
        {2, false, 1}, {3, true, 1}, {3, true, 0}, {4, true, 0}, {4, true, 0}};
    for (const auto& [level, instant, mistakes] : levelThenInstantThenMistakes) {
        EXPECT_EQ(course.DrawLevel().at(0).InstantUnpin, instant);
        EXPECT_EQ(course.LevelNumber(), level);
        if (mistakes) course.CountMistake();
        course.Advance();
    }
    EXPECT_EQ(course.progress.CurrentStage, 2);
}

TEST(OrderingVoices, APhraseYieldsToAHigherRank) {
    using State = SyntaxVoiceStateController::State;
    using Kind = SyntaxStandardVoiceType;
    using enum SyntaxVoiceType;
    const State button{.voice = Hints, .hint = SyntaxHintType::Button}, mistake{.voice = Hints, .hint = SyntaxHintType::Mistake};
    const State idle{.voice = Unactivity, .unactivity = SyntaxUnactivityType::RegularUnactivity};
    // The order within a pair matters: a button hint may follow a mistake hint, but not the
    // reverse.
    const std::tuple<State, State, bool> cases[] = {{{Standard, Kind::RegularTutorial}, {Standard, Kind::OnEndLevel}, false},
                                                    {{Standard, Kind::OnStartMinigame}, {Standard, Kind::OnEndLevel}, true},
                                                    {{Standard, Kind::OnStartMinigame}, {Standard, Kind::OnStartLevel}, false},
                                                    {{Standard, Kind::OnEndLevel}, button, false},
                                                    {button, mistake, false},
                                                    {mistake, button, true},
                                                    {mistake, {Cheering}, false},
                                                    {idle, {Cheering}, true},
                                                    {{Cheering}, idle, true},
                                                    {{Cheering}, {StarInfo}, false}};
    for (int row = 0; const auto& [first, second, allowed] : cases) {
        SyntaxVoiceStateController voices;
        bool called = false;
        ASSERT_TRUE(voices.ChangeState(first));
        EXPECT_EQ(voices.ChangeState(second, [&] { called = true; }), allowed) << row;
        EXPECT_EQ(called, allowed) << row++;
    }
}
