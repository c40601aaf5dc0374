/*
 * Checks the grid from its JSON text to the objects on a strip, and the star record of such a map.
 * The first test parses one grid in two notations, the second decorates and lays a map in a loaded
 * scene and then spoils the grid to see what is reported, and the third replays a level without a
 * scene.
 */
#include "games/shared/grid/GridMap.h"
#include "engine/TestScene.h"
#include "engine/drawing/SpriteRenderer.h"
#include "games/shared/Shared.h"
#include "games/shared/grid/StarProgress.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shared;
using testing::HasSubstr;

TEST(CellGrid, BothFormsCountRowsFromTheBottom) {
    // Both texts are the same two rows of two cells. The last row counts as y = 0 and its objects
    // come first, so "coral" is objects[1] at (0, 0) and "mill" is objects[2] at (1, 1). Of a
    // repeated key the later value holds, and Whole cuts -2.9 towards zero.
    for (
        const char* text :
        {R"([[{"Data": []}, {"Data": [{"Key": "mill", "Value": [{"Key": "speed", "Value": 1}, {"Key": "speed", "Value": -2.9}]}]}],
              [{"Data": [{"Key": "swing", "Value": []}, {"Key": "coral"}]}, {}]])",
         R"({"legend": {"m": {"mill": {"speed": -2.9}}, "s": {"swing": {}, "coral": {}}}, "rows": [".m", "s "]})"}) {
        const Result<CellGrid> grid = CellGrid::Parse(text);
        ASSERT_TRUE(grid) << grid.Why();
        ASSERT_EQ(grid->objects.size(), 3u);
        EXPECT_EQ(grid->objects[1].key, "coral");
        EXPECT_EQ(grid->objects[1].Cell(), (Vector{0, 0}));
        EXPECT_EQ(grid->objects[2].Cell(), (Vector{1, 1}));
        EXPECT_EQ(grid->objects[2].Whole("speed"), -2);
    }
    for (const char* text : {"", "null", "[]", "[[]]", "[[5]]", R"({"rows": ["x"]})"})
        EXPECT_FALSE(CellGrid::Parse(text)) << text;
}

TEST(GridMap, PlacesPointsByTheirIndexAndDecoratesThem) {
    TestScene game;
    AddSharedComponents(game.components);
    game.screenSize = {1000, 1000};
    const Ref<Object> scene = game.Load(R"({ "uses": "shared", "Camera": { "size": 2 }, "children": [
        { "name": "Thing", "SpriteRenderer": { "order": 1 } }, { "GridMap": {}, "name": "Map", "children": [{ "name": "Content" }] }] })");
    // The top row is y = 2, so level 1 is in cell (2, 2), the decoration in (4, 1) and level 0 in
    // (7, 0). The index 1.9 counts as 1.
    CellGrid grid = *CellGrid::Parse(R"({ "rows": ["..1.......", "....d.....", ".......0.."], "legend": {
        "0": { "levelPoint": { "levelIndex": 0 } }, "1": { "levelPoint": { "levelIndex": 1.9 } },
        "d": { "decoration": { "index": 7, "pivotY": 0.5, "scaleX": -1, "order": 2.5 } } } })");
    GridMap& map = *game.Find<GridMap>();
    const Template<> thing{scene->At("Thing")};
    // Decorating comes first, so the decoration is child 0 and the points follow by level,
    // whatever their order in the rows. There is one template only, so index 7 falls back to it.
    map.Decorate(grid, {thing});
    for (std::size_t left = map.Lay(grid).size(); left > 0; --left) map.Add(thing);
    const std::vector<Object*> made = map.content->object->Children();
    // Row 1 is the middle one and gives y = 0; "pivotY" lifts that to 0.5.
    EXPECT_EQ(made.at(0)->position, (Vector{4, 0.5f}));
    EXPECT_EQ(made[0]->scale, (Vector{-1, 1}));
    // The template's order 1 and the decoration's 2.5 end as the whole number 3.
    EXPECT_EQ(made[0]->Get<SpriteRenderer>().order, 3);
    EXPECT_EQ(made.at(2)->position, (Vector{2, 1}));
    map.JumpTo(0);
    game.Frame();
    // Level 0 hangs one row below the middle, and the jump brings its x to the middle of the view.
    EXPECT_LT(Distance(made[1]->WorldPosition(), {0, -1}), 0.01f);

    EXPECT_THAT(LevelPoints(grid, {"skin"}).Why(), HasSubstr("skin in point: [7; 0]"));
    // The bottom row comes first, so this takes level 0 away and leaves a numbering that starts at
    // 1.
    grid.objects.erase(grid.objects.begin());
    EXPECT_THAT(LevelPoints(grid).Why(), HasSubstr("with an index: 0"));
}

TEST(StarProgress, AReplayAddsStarsAndTakesNoneAway) {
    StarProgress progress;
    // The first win is of the current level and opens level 1; the other three are replays, so the
    // current level stays 1.
    for (const auto [won, kept] : {std::pair{2, 2}, {0, 2}, {3, 3}, {1, 3}}) {
        progress.UpdateProgress(won, 0);
        EXPECT_EQ(progress.StarsOf(0), kept);
    }
    EXPECT_EQ(progress.CurrentLevelIndex, 1);
}
