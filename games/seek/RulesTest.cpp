/*
 * Checks the rules that need no scene: how figures and tools are dealt out, and how a level's
 * number leads to a page of the book.
 */
#include "games/seek/LevelData.h"
#include "games/seek/map/MapConfig.h"
#include <gmock/gmock.h>
#include <set>

using namespace engine;
using namespace seek;

TEST(SeekRules, FiguresKeepAwayFromTheEndsAndGetTheToolsInTurn) {
    LevelData level{.Width = 100, .Spiders = 2, .Characters = {"A", "B"}};
    // Of the clickable seven, -0.01 and 100.01 lie outside, and 100 and 0 are then the outermost,
    // which leaves places 0, 3 and 6. The last hideout, at 60, would fit but is not clickable.
    for (const float x : {50.f, -0.01f, 100.f, 20.f, 0.f, 100.01f, 70.f, 60.f}) level.Hideouts.push_back({.Position = {x, 0}});
    const std::vector<std::size_t> clickable{0, 1, 2, 3, 4, 5, 6};
    std::set<std::size_t> hideoutsOfFirst;
    for (unsigned seed = 0; seed < 30; ++seed) {
        const std::vector<Hiding> hidings = HideFigures(level, clickable, seed);
        EXPECT_EQ(hidings, HideFigures(level, clickable, seed));
        std::set<std::size_t> taken;
        std::string dealt;
        for (const Hiding& hiding : hidings) {
            taken.insert(hiding.hideout);
            dealt += hiding.figure + ":" + NameOf(hiding.tool) + " ";
        }
        ASSERT_THAT(taken, testing::ElementsAre(0, 3, 6));
        ASSERT_EQ(dealt, "A:Loupe B:Sound Spider:Loupe ") << "the second spider finds no room";
        hideoutsOfFirst.insert(hidings[0].hideout);
    }
    // Thirty seeds must bring the first figure to each of the three places, so the choice really
    // depends on the seed.
    EXPECT_EQ(hideoutsOfFirst.size(), 3u);
}

TEST(SeekRules, LevelsAreCountedThroughThePages) {
    const auto map = FromJsonText<MapConfig>(R"({ "pages": [{ "tiles": [{}] }, { "tiles": [{}, {}] }, { "tiles": [{}] }] })");
    // Pages hold one, two and one tiles, so levels 1 and 2 share page 1. Numbers out of range go
    // to the first or last page.
    for (const auto& [level, page] : {std::pair{-5, 0}, {0, 0}, {1, 1}, {2, 1}, {3, 2}, {99, 2}})
        EXPECT_EQ(map->GetPageByLevelIndex(level), page) << level;
    EXPECT_EQ(map->GetEvenPageByLevelIndex(2), 0);
}
