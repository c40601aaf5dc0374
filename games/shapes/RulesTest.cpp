/*
 * Checks the rules of the shapes game without running a scene: stored progress, the making of a
 * row, the opening of sectors and the search for a way on roads. Played builds the progress that
 * several tests start from.
 */
#include "engine/storage/JsonRecord.h"
#include "games/shapes/level/Row.h"
#include "games/shapes/map/Roads.h"
#include "games/shapes/map/Village.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shapes;
using testing::ElementsAre;

static GameProgress Played(std::initializer_list<int> levels) {
    GameProgress progress;
    for (const int level : levels) progress.MarkLevelAsPlayed(level);
    return progress;
}

TEST(ShapesProgress, IsWrittenInItsOrderAndReadWithDefaults) {
    // Entries stand in the order of their first play, so 3 comes before 1, and its second play
    // raises the count to 2.
    EXPECT_EQ(ToJsonText(Played({3, 1, 3})),
              R"({"gameVersion":1,"lastPlayedLevelIdx":3,"lastUnlockedSector":-1,"firstGameLaunch":true,"fullCycles":0,)"
              R"("metaScreenIterations":0,"levels":[{"idx":3,"plays":2},{"idx":1,"plays":1}]})");
    for (const char* text : {"{}", R"({"levels":null,"other":1})"})
        EXPECT_EQ(ToJsonText(*FromJsonText<GameProgress>(text)), ToJsonText(GameProgress{})) << text;
}

TEST(Row, HoldsEverySlotOnceAndOtherwiseOnlyWhatFitsNone) {
    std::set<std::size_t> placesOfFirstSlot;
    // Rows are random, hence the many rounds: slot 0 must turn up at all five places in the course
    // of them.
    for (int round = 0; round < 400; ++round) {
        std::multiset<std::string> all;
        const auto row = MakeRow({"square", "square", "arch"}, {"arch", "circle", "square", "star"}, 5);
        for (const Hanging& one : row) {
            all.insert(one.kind + (one.slot ? std::to_string(*one.slot) : ""));
            if (one.slot == 0u) placesOfFirstSlot.insert(&one - row.data());
        }
        // Three slots and two fillers make 5; the spare arch and square stay out because they
        // would fit a slot.
        ASSERT_THAT(all, ElementsAre("arch2", "circle", "square0", "square1", "star"));
    }
    EXPECT_EQ(placesOfFirstSlot.size(), 5u);
    EXPECT_ANY_THROW(MakeRow({"a", "b"}, {"c"}, 1));
    // Of a and b just b fits no slot, so the row reaches 2 of 3.
    EXPECT_ANY_THROW(MakeRow({"a"}, {"a", "b"}, 3));
    // Neighbours lie half of both widths plus 0.5 apart, here 2.5 and 3; the sum of 5.5 is
    // centred, hence -2.75 to 2.75.
    EXPECT_THAT(RopeOffsets({1, 3, 2}, 0.5f), ElementsAre(-2.75f, -0.25f, 2.75f));
}

TEST(Village, OpensSectorsByTheUnbrokenRunOfHouses) {
    const std::vector sectors{3, 8, 12};
    // House 3 is missing, so the run ends at 2, short of the first sector's 3.
    EXPECT_EQ(CurrentSector(sectors, Played({1, 2, 4})), 0);
    EXPECT_EQ(StatusOf(4, 3, Played({1, 2, 4}), {}), MapItemStatus::Locked);
    EXPECT_EQ(CurrentSector(sectors, Played({1, 2, 4, 3})), 1);
    EXPECT_EQ(CurrentSector({1, 2}, Played({1, 2})), 1);
    EXPECT_EQ(NextHouse(Played({1, 2, 4, 3}), 12), 5);
    // With no unbuilt house left, the next is the one after the last played; past the end it stays
    // at 3.
    EXPECT_EQ(NextHouse(Played({2, 3, 1}), 3), 2);
    EXPECT_EQ(NextHouse(Played({1, 2, 3}), 3), 3);
}

TEST(Roads, FindTheShortestWayWithinTwentySteps) {
    // The signs take several bytes in UTF-8, so strings are joined rather than characters
    // repeated.
    const auto repeated = [](std::string sign, int times) {
        std::string row;
        while (times-- > 0) row += sign;
        return row;
    };
    struct Case {
        const char* name;
        std::vector<std::string> rows;
        Tile from, to;
        // Both ends count, so 20 steps give 21 tiles; 0 expects an empty path.
        std::size_t tiles;
        Tile second{1, 0};
    };
    const Case cases[] = {{"chain", {"────"}, {0, 0}, {3, 0}, 4},
                          {"a tie goes up", {"┌┐", "└┘"}, {0, 1}, {1, 0}, 3, {0, 0}},
                          {"the short side of a loop", {"┌──┐", "└──┘"}, {0, 0}, {3, 0}, 4},
                          {"20 steps", {repeated("─", 22)}, {0, 0}, {20, 0}, 21},
                          {"21 steps", {repeated("─", 22)}, {0, 0}, {21, 0}, 0},
                          {"crossings only", std::vector(11, repeated("┼", 11)), {0, 0}, {10, 10}, 21, {0, 1}},
                          {"an exit on one side only", {"─│─"}, {0, 0}, {2, 0}, 0},
                          {"to itself", {"──"}, {0, 0}, {0, 0}, 0}};
    for (const Case& one : cases) {
        const std::vector<Tile> path = Roads(one.rows).FindPath(one.from, one.to);
        ASSERT_EQ(path.size(), one.tiles) << one.name;
        EXPECT_TRUE(path.empty() || (path.front() == one.from && path[1] == one.second && path.back() == one.to)) << one.name;
    }
}
