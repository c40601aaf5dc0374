/*
 * Plays the blocks game from launch to exit through taps and drags, and checks the hero's path by
 * itself on small drawn fields. The fixture starts the game with launch parameters, waits for the
 * map or a level, places blocks and sends the hero; tests then read the saved progress, the
 * messages to the host and the events. Time passes only when a test plays it, so most steps wait
 * for a state up to a limit. A test that launches more than once calls ComeAgain in between.
 */
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/storage/Preferences.h"
#include "games/blocks/Games.h"
#include "games/blocks/IntroLoop.h"
#include "games/blocks/level/Block.h"
#include "games/blocks/level/GameCycleController.h"
#include "games/blocks/level/Hero.h"
#include "games/blocks/level/Item.h"
#include "games/blocks/map/MapController.h"
#include "games/blocks/map/MapSlot.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace blocks;
using testing::ElementsAre;

namespace {

// Rows from the top; u rises and d falls.
Field Drawn(const std::vector<std::string>& rows) {
    // The first row sets the width, so the others must be as long.
    Field field(int(rows[0].size()), int(rows.size()));
    // Rows are turned over, as y 0 is the lowest. A character's place in the string is the number
    // of its cell type: a dot is 0, a # is 1. The string must therefore follow the order of that
    // enum.
    for (int y = 0; y < int(rows.size()); ++y)
        for (int x = 0; x < int(rows[0].size()); ++x)
            field.Mark({x, y}, {CellType(std::string_view(".#<>udSF").find(rows[rows.size() - 1 - y][x]))});
    return field;
}

struct BlocksVisit : shared::GameTest {
    BlocksVisit() : GameTest(Games().front()) {}

    void Launch(const std::string& params) {
        // The parameters are bare JSON members, set into the record before the start. Merging
        // keeps what an earlier launch left there.
        host->record.Merge(*Json::Parse(R"({ "webgame": { "gameParams": {)" + params + "} } }"));
        host->Start();
        game.Play(0.6f);
    }
    // Levels are numbered from 1 here, while the lists and the map's slots are indexed from 0.
    void LaunchLevel(const std::string& difficulty, int number) {
        Launch(R"("difficulty": ")" + difficulty + R"(", "gameMapLevel": )" + std::to_string(number));
    }
    // Without a level number the game opens with the intro, which is skipped by its own button.
    void SkipToMap(const std::string& difficulty) {
        Launch(R"("difficulty": ")" + difficulty + '"');
        game.Tap(*game.Find<IntroLoop>()->object->At("Overlay/Skip"));
        AwaitMap();
    }
    void AwaitMap() {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<MapController>()); }, 15));
        game.Play(0.5f);
    }
    GameCycleController& Level() { return *game.Find<GameCycleController>(); }
    Vector HeroOnMap() { return game.Find<MapController>()->object->At("MapHero")->position; }
    MapSlot& Slot(int index) { return game.Find<MapController>()->Slot(index); }
    // Empty while the block is not on the field.
    std::optional<Cell> PlaceOf(int block) { return Level().Blocks()[block]->Place(); }
    // The tap lands 2 units above the slot's origin, measured in the slot's own space.
    void TapSlot(int index) { game.Tap(OnScreen(Slot(index).object->ToWorld({0, 2}))); }
    void Open(int index) {
        TapSlot(index);
        game.Play(1.3f);
    }
    void Put(int index, Cell first) { Put(*Level().Blocks()[index], first); }
    void Put(const Block& block, Cell first) {
        // The drop is a little off the exact middle, so the block has to find its cell by itself.
        game.Drag(OnScreen(block.object->position), OnScreen(block.MiddleAt(first) + Vector{0.2f, 0.3f}), 0.05f);
        // Both must hold: a refused block may still be on its way back. Only then can its place be
        // read.
        ASSERT_TRUE(game.PlayUntil([&] { return Level().Waiting() && !block.Returning(); }, 6));
    }
    void Build(const LevelConfig& level) {
        // Blocks fall until something bears them, so the lower rows are laid first. A block with
        // an empty solution is not needed and stays where it is.
        for (int row = 0; row < 5; ++row)
            for (int i = 0; i < int(level.Blocks.size()); ++i)
                if (const auto& at = level.Blocks[i].Solution; !at.empty() && at[1] == row) Put(i, {at[0], row});
    }
    void SendHero() { game.Tap(*Level().GetHero().object); }
    Config List(const std::string& difficulty) { return Config::Load(host->scope->resources, difficulty); }
    // In a lesson the child does what the hand shows, and no more.
    void ExpectWonForMap(const LevelConfig& level) {
        // The hand's target is used in a lesson in place of the recorded solution.
        if (const Ref<Block> taught = Level().tutorial->LessonBlock()) Put(*taught, Level().tutorial->Target());
        else Build(level);
        SendHero();
        ASSERT_TRUE(game.PlayUntil([&] { return host->properties["Screen"] == "Victory"; }, 8));
        PressBack(); // the win holds
        game.Play(0.6f);
        EXPECT_EQ(host->messages.back()["success"], "true");
        // Pressing back during the victory must neither turn it into a loss nor send a second way
        // out.
        EXPECT_EQ(host->WaysOut().size(), 1u);
    }
};

}

TEST(Path, EndsWhereAndHowTheGroundSays) {
    using enum HeroAnimType;
    // Points are measured in cells, the middle of the lowest left one being 0.5, 0.5. The hero's
    // point is half a cell above the ground: at 1.75 on a slope that rises from 1, the ground is
    // 0.75 high and the point 1.25. A fall is noted at the edge, such as 1 for a gap in the second
    // column, and the right end of the field counts as one, at 4. In the last case nothing bears
    // the start, so the path ends there without an outcome.
    const std::tuple<std::vector<std::string>, HeroAnimType, Vector> cases[] = {{{"S..F"}, Win, {3.5f, 0.5f}},
                                                                                {{"S#.F"}, FailWall, {0.5f, 0.5f}},
                                                                                {{"....", "Sd.F"}, FailWall, {0.5f, 0.5f}},
                                                                                {{".#..", "Su.F"}, FailWall, {0.5f, 0.5f}},
                                                                                {{"S..F", "#.##"}, FailHole, {1, 1.5f}},
                                                                                {{"F..S"}, FailHole, {4, 0.5f}},
                                                                                {{"...F", "..u#", "Su##"}, Win, {3.5f, 2.5f}},
                                                                                {{"..#F", "Su##"}, FailWall, {1.75f, 1.25f}},
                                                                                {{"...F", "Su.#"}, FailHole, {2, 1.5f}},
                                                                                {{"..uF", "Su##"}, FailWall, {2.25f, 1.75f}},
                                                                                {{"....", "SudF"}, Win, {3.5f, 0.5f}},
                                                                                {{"S..F", "#du#"}, Win, {3.5f, 1.5f}},
                                                                                {{"S.#F", "#du#"}, FailWall, {1.5f, 0.5f}},
                                                                                {{"S..F", "#d##"}, FailWall, {1.65f, 0.85f}},
                                                                                {{"S...", "#d.F", "##.#"}, FailHole, {2, 1.5f}},
                                                                                {{"S..F", "...#"}, None, {0.5f, 1.5f}}};
    for (const auto& [rows, outcome, end] : cases) {
        SCOPED_TRACE(testing::PrintToString(rows));
        const Path path = CreatePath(Drawn(rows));
        ASSERT_FALSE(path.empty());
        EXPECT_EQ(path.back().Anim, outcome);
        EXPECT_LT(Distance(path.back().Point, end), 0.001f);
    }
    // No path comes of a field without a start, nor of one whose slope leads down out of the last
    // column.
    EXPECT_TRUE(CreatePath(Drawn({"...F"})).empty());
    EXPECT_TRUE(CreatePath(Drawn({"FS.", "##d"})).empty());
}

TEST_F(BlocksVisit, AFirstVisitTellsTheStoryTeachesForgivesAndSaves) {
    host->SetProgress("broken");
    Launch(R"("difficulty": "easy")");
    AwaitMap();
    EXPECT_EQ(host->Count("game.bi.save_progress"), 0); // an empty record replaces nothing
    // One tap goes to the second slot and two go to the first, yet the events at the end must show
    // a single GameStart before the victory.
    Open(1);
    TapSlot(0);
    Open(0);
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 5));
    game.Tap(*Level().item->object->At("Friend"));
    game.Play(1);
    EXPECT_TRUE(Level().Waiting()) << "the friend waves, and calls nobody into the gap";
    SendHero();
    ASSERT_TRUE(game.PlayUntil([&] { return Level().ShowsFailure(); }, 5));
    // Back on the failure leads to another try at the same level, not to the map.
    PressBack();
    ASSERT_TRUE(game.PlayUntil([&] { return Level().Waiting(); }, 5));
    game.Play(5);
    // It is let go in the fourth row and has to fall into the gap.
    Put(0, {3, 3});
    EXPECT_TRUE(game.PlayUntil([&] { return TimesPlayed("tutorial_02") == 1; }, 5));
    SendHero();
    ASSERT_TRUE(game.PlayUntil([&] { return host->properties["Screen"] == "Victory"; }, 8));
    // The index is that of the first level, so one win is stored as 0.
    EXPECT_EQ(host->Progress()["progressByDifficulty"]["easy"]["MaxLevelIdx"], 0);
    EXPECT_EQ(host->Progress()["currentDifficulty"].Compact(), "{}");
    EXPECT_EQ(host->properties["Failures"], 1);
    EXPECT_EQ(host->properties["GameLoop"], 1);
    AwaitMap();
    game.Play(3);
    // After the win the hero has walked on to the next slot.
    EXPECT_EQ(HeroOnMap(), Slot(1).HeroPlace());

    Open(1);
    Build(List("easy").Levels[1]);
    // The level is solved and the hero on his way when back is pressed. The 8 seconds on the map
    // give a late win time to show itself, and the saved index must still be 0.
    SendHero();
    PressBack(); // and he does not walk on unseen
    AwaitMap();
    game.Play(8);
    PressBack();
    EXPECT_EQ(host->Progress()["progressByDifficulty"]["easy"]["MaxLevelIdx"], 0);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "GameEnd",
                                            "Victory", "GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300",
                                            "GameEnd", "ExitToGameMetaScreen"));
}

TEST_F(BlocksVisit, TheLastEasyLevelLeadsToTheMediumMapAndTheLastHardOneOut) {
    // Easy has just its last level left, index 7. Hard claims a highest level of 99, though its
    // last index is 11; the hero must still find his slot there.
    host->SetProgress(R"({"progressByDifficulty":{"easy":{"LastCompletedLevelIdx":6,"MaxLevelIdx":6,"SlotIds":null},
                                                  "hard":{"LastCompletedLevelIdx":11,"MaxLevelIdx":99}},"currentDifficulty":{}})");
    SkipToMap("easy");
    TapSlot(7);
    // These taps go on while the level is opening, and fall on the hero as soon as there is one.
    // They must not send him off.
    for (int taps = 0; taps < 4; ++taps) {
        game.Play(0.5f);
        if (game.Find<GameCycleController>()) SendHero();
        else game.Tap(Vector{5, 5});
    }
    EXPECT_TRUE(Level().Waiting()) << "who taps on sends nobody into a gap unseen";
    game.Play(1);
    Build(List("easy").Levels[7]);
    SendHero();
    AwaitMap();
    // The change to medium is reported once, and its map opens with the first slot free and the
    // tenth locked.
    EXPECT_EQ(host->Count("game.bi.update_difficulty"), 1);
    EXPECT_EQ(host->properties["Difficulty_game"], "medium");
    EXPECT_TRUE(game.Find<MapController>()->object->At("Sunset(Clone)")); // its birds are gone, so it looks like another map
    EXPECT_EQ(Slot(0).State(), CatalogSlotState::Opened);
    EXPECT_EQ(Slot(9).State(), CatalogSlotState::Locked);

    ComeAgain();
    SkipToMap("hard");
    EXPECT_EQ(HeroOnMap(), Slot(11).HeroPlace());
    Open(11);
    Build(List("hard").Levels[11]);
    SendHero();
    // No harder map follows, so the win ends the visit.
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 15));
}

TEST_F(BlocksVisit, AGapTakesABlockFromAsFarAsASmallFingerMisses) {
    LaunchLevel("easy", 1);
    const Block& block = *Level().Blocks()[0];
    for (const Vector off : {Vector{0.65f, 0}, {-0.65f, 0}, {0, -0.65f}}) {
        // Two rows below the field is off it, so the block starts each try without a place and the
        // one found at the end comes from this drag.
        Put(0, {0, -2});
        game.Tap(OnScreen(block.object->position)); // before it drags
        game.Play(0.2f);
        game.Drag(OnScreen(block.object->position), OnScreen(block.MiddleAt({3, 0}) + off), 0.05f);
        game.PlayUntil([&] { return Level().Waiting(); }, 6);
        EXPECT_EQ(block.Place(), (Cell{3, 0})) << off.x << ", " << off.y;
    }
}

TEST_F(BlocksVisit, DropsFallAreRefusedOrTakeOthersWithThem) {
    LaunchLevel("hard", 2); // five empty columns, then a wall; a ramp of two cells, and one of one
    // The blocks are told apart by length, so their order in the level does not matter.
    const int wide = Level().Blocks()[0]->Length() == 2 ? 0 : 1, small = 1 - wide;
    // Its two cells would be columns 4 and 5, and the wall stands in column 5.
    Put(wide, {4, 0});
    EXPECT_FALSE(PlaceOf(wide)) << "in the wall";
    Put(small, {0, 3});
    EXPECT_FALSE(PlaceOf(small)) << "onto the hero";
    // From row 3 it falls to the ground and fills columns 3 and 4, which gives the small one
    // something to land on in column 4.
    Put(wide, {3, 3});
    EXPECT_EQ(PlaceOf(wide), (Cell{3, 0}));
    Put(small, {4, 4});
    EXPECT_EQ(PlaceOf(small), (Cell{4, 1}));
    Put(small, {3, 2});
    EXPECT_EQ(PlaceOf(small), (Cell{4, 1})) << "it tipped on the slope, and went back";
    // Dragged below the field, the wide block leaves it, and the small one on top sinks from row 1
    // to row 0.
    Put(wide, {3, -2});
    EXPECT_FALSE(PlaceOf(wide));
    EXPECT_EQ(PlaceOf(small), (Cell{4, 0})) << "its support is gone";
    EXPECT_TRUE(Level().CurrentField().IsEmpty({3, 0}) && Level().CurrentField().IsEmpty({4, 1}));

    // The finger goes down and moves but is not lifted. The pause has to let go of the block at x
    // 2.5, which is column 2, and it falls to row 0.
    game.Press(OnScreen(Level().Blocks()[small]->object->position));
    game.Move(OnScreen({2.5f, 3.5f}));
    host->SetPaused(true);
    host->SetPaused(false);
    game.Play(2);
    EXPECT_EQ(PlaceOf(small), (Cell{2, 0})) << "a pause drops it";
}

TEST_F(BlocksVisit, EveryLevelIsWonByItsRecordedSolution) {
    for (const std::string difficulty : {"easy", "medium", "hard", "undefined"})
        for (int index = 0, count = 1; index < count; ++index) {
            SCOPED_TRACE(difficulty + " " + std::to_string(index + 1));
            LaunchLevel(difficulty, index + 1);
            count = List(difficulty).Count();
            // The hand must appear on the first level of each list and on the fifth easy one.
            if (index == 0 || (index == 4 && difficulty == "easy"))
                EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 5));
            ExpectWonForMap(List(difficulty).Levels[index]);
            EXPECT_EQ(host->Count("game.bi.game_started"), 0);
            ComeAgain();
        }
}

TEST_F(BlocksVisit, TheBrandedListIsWonByEachZonesHero) {
    // Capitals are mixed in, and the last entry is no zone at all: its levels must be won too, but
    // without a picture of a building.
    const std::string zones[] = {"Green", "purple", "orange", "blue", "../.."};
    for (int index = 0, count = 1; index < count; ++index) {
        SCOPED_TRACE(index + 1);
        const std::string zone = zones[index % 5];
        // Launch merges into the record, so the parameters of the last zone are taken out first.
        host->record.Remove("webgame");
        Launch(R"("gameMapLevel": )" + std::to_string(index + 1) + R"(, "params": [{ "velmira": true }, { "building": ")" +
               ToLower(zone) + R"(_house" }, { "zone": ")" + zone + R"(" }])");
        const Config list = Config::LoadVelmira(host->scope->resources);
        count = list.Count();
        EXPECT_EQ(bool(Level().item->object->At("Portal/Building")->Get<SpriteRenderer>().sprite), index % 5 != 4);
        EXPECT_EQ(Preferences::GetInt("FirstTime", 1), 0);
        ExpectWonForMap(list.Levels[index]);
        ComeAgain();
    }
}

TEST_F(BlocksVisit, ABlockThatNeverRestsGoesBack) {
    LaunchLevel("easy", 1);
    Block& block = *Level().Blocks()[0];
    // With next to no gravity the block hangs in the air, so it cannot come to rest. Put waits up
    // to 6 seconds for it to be back.
    block.object->Get<Body>().gravityScale = 0.001f;
    Put(0, {3, 3});
    EXPECT_FALSE(block.Place());
}

TEST_F(BlocksVisit, ATestLevelFailsWithoutAnOutcomeStartsAgainAndRecordsNothing) {
    // The folder goes in front of the others, and the game is begun again to play with it.
    played.folders.insert(played.folders.begin(), "games/blocks/test-resources");
    ComeAgain();
    SkipToMap("easy");
    Open(0);
    // No block is laid yet, so this first try has to fail, and the second must lead to another
    // loop of the game.
    SendHero();
    ASSERT_TRUE(game.PlayUntil([&] { return Level().ShowsFailure(); }, 3));
    game.Play(4);
    Put(0, {0, 0});
    SendHero();
    ASSERT_TRUE(game.PlayUntil([&] { return host->properties["GameLoop"] == 2; }, 10));
    // Here -1 means that no level is done.
    EXPECT_EQ(host->Progress()["progressByDifficulty"]["easy"]["MaxLevelIdx"], -1);
    for (const char* phrase : {"start_1", "start_2", "error_1", "error_2", "error_3"}) EXPECT_EQ(TimesPlayed(phrase), 0);
}

TEST_F(BlocksVisit, BackOnAMapLaunchIsOneLoss) {
    LaunchLevel("auto", 40); // there is no such list and no such level: others will do
    // Back is pressed twice in a row, but a single loss may be sent.
    PressBack();
    PressBack();
    game.Play(3);
    EXPECT_EQ(host->messages.back()["success"], "false");
    EXPECT_EQ(host->WaysOut().size(), 1u);
}
