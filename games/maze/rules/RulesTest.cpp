#include "engine/TestScene.h"
#include "games/maze/rules/Labyrinth.h"
#include "games/maze/rules/LevelPointCfg.h"
#include "games/maze/rules/Steering.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace maze;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Rows are given from the top, as a list's inside; the swimmer and the fish get a row of their own above them.
Result<Labyrinth> Read(const std::string& rows, const std::string& sign = "{}") {
    return Labyrinth::Read(*shared::CellGrid::Parse(R"({ "rows": ["PT", )" + rows + R"(], "legend": { "?": )" + sign + R"(,
        "P": { "player": {} }, "T": { "targetPoint": {} }, "#": { "wall": { "wallType": -1, "wallDirection": 1 } },
        "0": { "flow": { "flowPart": 0 } }, "1": { "flow": { "flowPart": 0.1 } }, "2": { "flow": { "flowPart": 0.2 } },
        "E": { "evilEater": { "part": 0, "startDelay": 2 } }, "~": { "evilEater": { "part": 0.1 } },
        "h": { "fishHelp": { "fishHelpPoint": 0 } }, "i": { "fishHelp": { "fishHelpPoint": 0.1 } },
        "j": { "fishHelp": { "fishHelpPoint": 0.2 } },
        "D": { "door": { "compatibilityIndex": 3, "colorIndex": 1 } }, "k": { "key": { "compatibilityIndex": 3, "colorIndex": 2 } },
        "W": { "maelstrom": { "maelstromIndex": 2, "idleTime": 3, "hideTime": 1 } },
        "a": { "previewPoint": { "index": 0, "durationTime": 1 } }, "b": { "previewPoint": { "index": 1, "durationTime": 2 } } } })"));
}

}

TEST(Labyrinth, PutsARichGridTogether) {
    TestLog log;
    const Result<Labyrinth> level = Read(R"("#aDW.j", "E~DWhi", "bk....")");
    ASSERT_TRUE(level) << level.Why();
    EXPECT_EQ(level->target, (Vector{1, 3}));
    EXPECT_EQ(level->walls.at(0).at, (Vector{0, 2}));
    EXPECT_TRUE(level->walls.at(0).horizontal);
    EXPECT_THAT(level->helpPaths, ElementsAre(Cells{{4, 1}, {5, 1}, {5, 2}}));
    EXPECT_EQ(level->eaters.at(0).flow, (Cells{{0, 1}, {1, 1}}));
    EXPECT_EQ(level->eaters.at(0).idleDuration, 10);
    EXPECT_EQ(level->eaters.at(0).startDelay, 2);
    EXPECT_EQ(level->pairs.at(3).door, (Vector{2, 1})); // the second door has no key
    EXPECT_EQ(level->pairs.at(3).colorIndex, 2);        // the key came first
    EXPECT_EQ(level->previewPath.at(0).at, (Vector{1, 2}));
    using Point = MaelstromPointData;
    EXPECT_THAT(level->maelstroms.at(2).at(1).states,
                ElementsAre(Point::Interval{Point::Idle, 3}, Point::Interval{Point::Hide, 1}));
}

TEST(Labyrinth, OfARepeatedValueTheFirstHolds) {
    const auto grid =
        shared::CellGrid::Parse(R"([[{ "Data": [{ "Key": "player" }, { "Key": "targetPoint" }, { "Key": "checkPoint",
        "Value": [{ "Key": "checkPointType", "Value": 2 }, { "Key": "checkPointType", "Value": 7 }] }] }]])");
    EXPECT_EQ(Labyrinth::Read(*grid)->checkPoints.at(0).type, 2);
}

TEST(Labyrinth, FollowsALineInEachDirectionUntilItsNumbersBreak) {
    const std::pair<const char*, Cells> cases[] = {{R"("012")", {{0, 0}, {1, 0}, {2, 0}}},
                                                   {R"("1102")", {{2, 0}, {1, 0}}},
                                                   {R"("2", "1", "0")", {{0, 0}, {0, 1}, {0, 2}}},
                                                   {R"("0.", "12")", {{0, 1}, {0, 0}}}};
    for (const auto& [rows, cells] : cases) EXPECT_THAT(Read(rows)->flows, ElementsAre(cells)) << rows;
}

TEST(Labyrinth, RefusesWhatCannotBePlayed) {
    TestLog log;
    const std::array<const char*, 3> cases[] = {
        {R"("101")", "{}", "flow in several directions (horizontal)! flow startPoint [1, 0]"},
        {R"("~", "E", "~")", "{}", "[EvilEaterFactory.Create] evilEater in several directions (vertical)!"},
        {R"("1.", "01")", "{}", "(vertical & horizontal)"},
        {R"("02")", "{}", "flow direction not defined!"},
        {R"("ihi")", "{}", "FishHelp path length < 2!"},
        {R"("?")", R"({ "maelstrom": { "maelstromIndex": 1 } })", "no times"},
        {R"("?")", R"({ "maelstrom": { "idleTime": 1 } })", "maelstromIndexData"},
        {R"("?")", R"({ "previewPoint": { "index": 1 } })", "not contains duration!"},
        {R"("?k")", R"({ "door": { "compatibilityIndex": 3 } })", "not contains ColorIndex in cell: [0][0]"},
        {R"("?")", R"({ "tutorialTrigger": { "index": 4 } })", "idData.Value = 4"},
        {R"("?")", R"({ "tutorialTrigger": { "index": 3.9, "triggerEvent": 1 } })", "triggerSpaceData == null"},
    };
    for (const auto& [rows, sign, why] : cases) {
        const Result<Labyrinth> level = Read(rows, sign);
        ASSERT_FALSE(level) << why;
        EXPECT_THAT(level.Why(), HasSubstr(why));
    }
}

TEST(Steering, SlidesAlongAWallAndNeverEntersOne) {
    Walls walls;
    for (const float y : {-1.f, 0.f, 1.f}) walls.AddWallPoint({2, y});
    const auto swim = [&](Vector at, Vector target, float step) {
        for (int steps = 0; steps < 400; ++steps) {
            at = Steer(at, target, step, walls);
            if (!walls.IfFreePosition(at)) ADD_FAILURE() << "in a wall at " << at.x << ", " << at.y;
        }
        return at;
    };
    for (const float step : {0.04f, longestStep}) {
        const Vector stopped = swim({0, 0}, {4, 1}, step);
        EXPECT_LT(stopped.x, 1.2f);
        EXPECT_NEAR(stopped.y, 1, 0.11f);
        EXPECT_EQ(swim({0, -1}, {4, 2.5f}, step), (Vector{4, 2.5f}));
        for (int degrees = 0; degrees < 360; degrees += 7)
            swim(Vector{2, 1.5f} + Vector::Towards(float(degrees)) * 3.2f, Vector{2, 1.4f} - Vector::Towards(float(degrees)),
                 step);
    }
}

TEST(LevelPoint, AnEarlierLevelThatWasNeverWonIsLocked) {
    using enum shared::LevelStatus;
    const shared::StarProgress progress{.CurrentLevelIndex = 2, .levelsProgress = {{0, 0}}};
    const shared::LevelStatus expected[] = {Passed, NotPassed, Current, NotPassed};
    for (int level = 0; level < 4; ++level) EXPECT_EQ(LevelPointCfg{level}.Status(progress), expected[level]) << level;
}
