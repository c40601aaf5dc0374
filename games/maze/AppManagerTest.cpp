/*
 * Plays whole visits through simulated touches and checks the saved progress, the reported events
 * and the sounds. The fixture starts the host and waits for the map; Enter then taps a level's
 * button and fetches the swimmer, the maze and the steering, on which the swimming helpers rely. A
 * robot searches the grid for its next goal and leads a finger there until the swimmer stops
 * swimming, which has to be by a win. Tests use the packaged levels or write their own rows before
 * the host starts.
 */
#include "engine/figures/Figure.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"
#include "games/maze/Games.h"
#include "games/maze/level/ClickHandler.h"
#include "games/maze/level/ObjectGenerator.h"
#include "games/maze/level/PlayerCharacter.h"
#include "games/maze/map/MapButtonController.h"
#include "games/maze/map/MapController.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include <deque>

using namespace engine;
using namespace maze;
using testing::ElementsAre;
using State = PlayerCharacter::State;

namespace {

constexpr int levelCount = 12;

struct MazeVisit : shared::GameTest {
    MazeVisit() : GameTest(Games().front()) {}

    void AwaitMap() {
        // A failed ASSERT leaves only this helper, and the calling test goes on.
        ASSERT_TRUE(game.PlayUntil([&] { return game.Find<MapController>() && game.Find<MapController>()->Idle(); }, 20));
    }
    void TapPoint(int index) { game.Tap(*game.FindAll<MapButtonController>().at(index)->object); }
    void ComeToMap(int current) {
        shared::StarProgress saved{.CurrentLevelIndex = current, .RunCount = 1};
        for (int won = 0; won < current; ++won) saved.levelsProgress[won] = 1;
        host->SetProgress(ToJsonText(saved));
        host->Start();
        AwaitMap();
    }
    void Enter(int index) {
        TapPoint(index);
        // The condition also stores the swimmer it finds. After a return to the map, Enter has to
        // run again before the three references are used.
        ASSERT_TRUE(game.PlayUntil([&] { return (player = game.Find<PlayerCharacter>()) && player->Swimming(); }, 20));
        maze = game.Find<ObjectGenerator>();
        steering = game.Find<ClickHandler>();
    }
    void Start(int index) {
        ComeToMap(index);
        Enter(index);
    }
    // In place of level 1. S presents a door when the swimmer enters it, and W is a whirlpool that opens after two seconds.
    void Replace(const std::string& rows) {
        const std::filesystem::path folder = host->ProgressFile("maze").parent_path() / "own-level";
        std::filesystem::create_directories(folder / "Configs");
        // The rows are pasted between the brackets, so a caller passes quoted JSON strings with
        // commas between them. The column gives x, and P lies at (0, 0) in these tests: in P.~db
        // the poison cell ~ is at (2, 0).
        ASSERT_TRUE(WriteFile(folder / "Configs/Level01.json", R"({ "rows": [)" + rows + R"(], "legend": {
            "P": { "player": {}, "previewPoint": { "index": 0, "durationTime": 1 } }, "T": { "targetPoint": {} },
            "#": { "wall": { "wallType": 0, "wallDirection": 0 } }, "*": { "star": {} },
            "D": { "door": { "compatibilityIndex": 0, "colorIndex": 0 } }, "d": { "key": { "compatibilityIndex": 0, "colorIndex": 0 } },
            "B": { "door": { "compatibilityIndex": 1, "colorIndex": 1 } }, "b": { "key": { "compatibilityIndex": 1, "colorIndex": 1 } },
            "0": { "flow": { "flowPart": 0 } }, "1": { "flow": { "flowPart": 0.1 }, "star": {} }, "2": { "flow": { "flowPart": 0.2 } },
            "3": { "flow": { "flowPart": 0.3 } },
            "R": { "flow": { "flowPart": 0.2 }, "tutorialTrigger": { "index": 1, "triggerEvent": 1, "triggerSpaceIndex": 0, "repeat": 0 } },
            "E": { "evilEater": { "part": 0, "idleTime": 0, "poisonAttackTime": 5 } }, "~": { "evilEater": { "part": 0.1 } },
            "e": { "evilEater": { "part": 0, "idleTime": 4, "poisonAttackTime": 1 } },
            "W": { "maelstrom": { "maelstromIndex": 0, "hideTime": 2, "idleTime": 99 } },
            "S": { "tutorialTrigger": { "index": 1, "triggerEvent": 1, "triggerSpaceIndex": 0, "repeat": 0 } } } })"));
        // This folder is searched before the package, so its Level01.json wins, while files it
        // lacks still come from the package.
        host->scope->resources.SearchFirst(folder);
    }
    void StartOwn(const std::string& rows) {
        Replace(rows);
        Start(1);
    }
    // Holds a finger to the swimmer's right.
    void SwimRight(float seconds) {
        game.Press(OnScreen(Place() + Vector{2, 0}));
        game.Play(seconds);
        game.Release();
    }
    Vector Place() const { return player->object->position; }
    bool Await(State state, float seconds = 30) {
        return game.PlayUntil([&] { return player->GetState() == state; }, seconds);
    }

    // The robot. It fetches all that it can reach before it takes a current, and goes to the fish last.
    void SwimToTheFish() {
        // At most 3000 moves of 0.05 seconds, 150 seconds of play, so a robot that is stuck ends
        // in the failed check for Win and not in an endless loop.
        for (int move = 0; move < 3000 && player->Swimming(); ++move) {
            // Poison that is out makes its cell count as not free, so a swimmer caught there is
            // not in a wall.
            ASSERT_TRUE(maze->walls.IfFreePosition(Place()) || Poisonable(CellOf(Place())))
                << "in a wall at " << Place().x << ", " << Place().y;
            const std::vector<Vector> way = Way();
            // The way starts with the robot's own place, so the next cell is entry 1. With nothing
            // to reach there is one entry, and min(1, 0) = 0 keeps the robot where it is.
            const Vector next = Dangerous(way) ? Place() : way.at(std::min<std::size_t>(1, way.size() - 1));
            // StopHandlingInput forgets the fingers, so after a presentation a finger still held
            // steers nothing and has to be lifted and pressed again. In the lesson that press must
            // land on the spot; the Move below then leads it on.
            if (!steering->Target()) {
                game.Release();
                game.Press(OnScreen(Spot().value_or(next)));
            }
            game.Move(OnScreen(next));
            game.Play(0.05f);
        }
        game.Release();
        ASSERT_EQ(player->GetState(), State::Win) << "at " << Place().x << ", " << Place().y;
    }
    // Where the lesson's veil has its hole.
    std::optional<Vector> Spot() const {
        return At("Hints").Active() && Place().x < 3 ? std::optional(At("Hints/Shade/Hole").position) : std::nullopt;
    }
    static Vector CellOf(Vector at) { return {std::round(at.x), std::round(at.y)}; }
    bool Poisonable(Vector cell) const { return std::ranges::count(poisonable, cell) > 0; }
    // The greatest number wins, and 0 means no goal. A current (1) is taken only when nothing else
    // can be reached, not even the fish (2). While a key is carried, other keys count for nothing,
    // so the robot first spends the one it has.
    int Appeal(Contact& thing) const {
        if (dynamic_cast<StarController*>(&thing)) return 4;
        if (dynamic_cast<KeyController*>(&thing)) return player->CarriedKey() ? 0 : 4;
        if (const auto* door = dynamic_cast<DoorController*>(&thing))
            return door->Fits(player->CarriedKey()) || !thing.touchable ? 3 : 0;
        if (dynamic_cast<FlowPart*>(&thing)) return 1;
        return dynamic_cast<TargetObjectController*>(&thing) ? 2 : 0;
    }
    // To the nearest of the most appealing things. It leads through poison, and not through currents.
    std::vector<Vector> Way() const {
        using Key = std::pair<float, float>;
        // Looked up by exact coordinates, which works because the things lie on whole cells, as
        // the searched ones do. A cell without an entry reads as 0, no goal.
        std::map<Key, int> goals;
        for (const Ref<Contact>& thing : maze->contacts)
            if (thing && Appeal(*thing) > 0) goals[{thing->object->position.x, thing->object->position.y}] = Appeal(*thing);
        std::set<Key> seen;
        std::vector<Vector> best{Place()};
        int bestAppeal = 0;
        // A breadth-first search whose queue holds whole ways. Shorter ways come out first, so the
        // first one to reach a goal is also a shortest.
        for (std::deque<std::vector<Vector>> ways{{CellOf(Place())}}; !ways.empty(); ways.pop_front()) {
            const Vector end = ways.front().back();
            if (const int appeal = goals[{end.x, end.y}]; appeal > 0) {
                // Strictly greater, so among equals the nearest stays: a star 3 steps away beats a
                // key 5 steps away, both 4, while a current beside the swimmer gives way to
                // either.
                if (appeal > bestAppeal) std::tie(best, bestAppeal) = std::pair(ways.front(), appeal);
                continue;
            }
            for (const Vector next : {end + Vector{1, 0}, end + Vector{0, 1}, end - Vector{1, 0}, end - Vector{0, 1}}) {
                // A goal may lie in a cell that is not free, such as a closed door whose key is
                // carried, so goals are let through whatever the walls say.
                if (goals[{next.x, next.y}] == 0 && !maze->walls.IfFreePosition(next) && !Poisonable(next)) continue;
                if (!seen.insert({next.x, next.y}).second) continue;
                ways.push_back(ways.front());
                ways.back().push_back(next);
            }
        }
        return best;
    }
    // It waits before a whirlpool that is open or opening, unless it is in its reach already.
    bool Dangerous(const std::vector<Vector>& way) const {
        for (const Ref<MaelstromController>& pool : game.FindAll<MaelstromController>()) {
            const auto within = [&](Vector at) { return Distance(at, pool->object->position) < 0.95f; };
            // Looks at the next two cells only: a way of 5 entries is checked at 1 and 2, a way of
            // 2 entries at 1. Cells are 1 apart, so 0.95 takes in just the pool's own cell.
            if (pool->object->At("Swirl")->scale.x > 0 && !within(Place()) && way.size() > 1 &&
                std::any_of(way.begin() + 1, way.begin() + std::min<int>(3, int(way.size())), within))
                return true;
        }
        return false;
    }

    Ref<PlayerCharacter> player;
    Ref<ObjectGenerator> maze;
    Ref<ClickHandler> steering;
    // Cells that poison can cover, filled only by CanBeWonWithThreeStars. The robot plans through
    // them even while they are blocked.
    Cells poisonable;
};

struct MazeLevel : MazeVisit, testing::WithParamInterface<int> {};

}

TEST_F(MazeVisit, AChildLearnsToSwimFreesTheFirstFishAndComesAgain) {
    host->Start();
    AwaitMap();
    EXPECT_EQ(host->Progress()["RunCount"], 1);
    TapPoint(1);
    game.Play(1);
    EXPECT_EQ(TimesPlayed("labirint22_levelclosed"), 1);

    Enter(0);
    game.Play(1);
    const Vector start = Place();
    game.Drag(OnScreen(start + Vector{0.5f, -1}), OnScreen(start + Vector{1, -1}), 1);
    EXPECT_EQ(Place(), start) << "only the spot takes the first press";
    SwimToTheFish();
    game.Frame();
    EXPECT_EQ(host->Progress().Compact(),
              R"({"Version":"default_app_version","CurrentLevelIndex":1,"levelsProgress":{"0":3},"RunCount":1})");
    AwaitMap();
    for (const char* line : {"first_run_tutorial_intro", "intro", "swam_forward", "hit_the_wall", "let's_go_around_the_wall"})
        EXPECT_EQ(TimesPlayed(line), 1) << line;
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 400",
                                            "GameEnd", "Victory", "GameMetaScreenStart"));
    EXPECT_EQ(host->properties["LevelStars"], "3");
    EXPECT_EQ(host->properties["LevelUrl"], "Level00");
    EXPECT_EQ(host->properties["GameLoopsFinished"], "1");
    PressBack();
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 1));

    ComeAgain();
    host->Start();
    AwaitMap();
    Enter(1);
    PressBack();
    AwaitMap();
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "ExitToGameMetaScreen", "GameMetaScreenStart"));
}

TEST_F(MazeVisit, TheHandKeepsToTheFirstFishWhenTheChildMovesTheMap) {
    ComeToMap(0);
    const Object& fish = *game.FindAll<MapButtonController>().front()->object;
    const Object& hand = *game.Find<shared::Hand>()->object->At("Pointer");
    const Vector before = fish.WorldPosition();
    game.Drag(OnScreen({4, -3}), OnScreen({-4, -3}));
    game.Play(4);
    ASSERT_GT(Distance(fish.WorldPosition(), before), 3);
    EXPECT_LT(Distance(hand.WorldPosition(), fish.WorldPosition()), 1.1f);
}

TEST_P(MazeLevel, CanBeWonWithThreeStars) {
    const int index = GetParam();
    const Config config = Config::Load(host->scope->resources, "Configs/Root");
    ASSERT_EQ(config.levels.size(), levelCount);
    // The level is read a second time, apart from the game, to learn which cells its eaters can
    // poison. The first cell of each flow is left out, so the robot may not plan through it while
    // it is blocked.
    const Result<Labyrinth> level = config.Level(host->scope->resources, index);
    for (const EvilEaterData& eater : level->eaters)
        poisonable.insert(poisonable.end(), eater.flow.begin() + 1, eater.flow.end());
    Start(index);
    SwimToTheFish();
    ASSERT_TRUE(game.PlayUntil([&] { return Left() || game.Find<MapController>(); }, 15));
    EXPECT_EQ(Left(), index == levelCount - 1);
    EXPECT_EQ(host->Progress()["levelsProgress"][std::to_string(index)], 3);
}
// Range leaves out its end, so this plays levels 1 to 11. Level 0 has the lesson and is won in the
// first test.
INSTANTIATE_TEST_SUITE_P(All, MazeLevel, testing::Range(1, levelCount));

TEST_F(MazeVisit, EveryLossBuildsTheSameLevelAnewButPresentsNothingTwice) {
    StartOwn(R"("P*dS.W.DT")");
    const std::vector<Vector> walls = maze->walls.tiles;
    std::set<int> waits;
    for (int loss = 0; loss < 3; ++loss) {
        while (player->Swimming()) SwimRight(0.5f);
        EXPECT_EQ(player->StarsCount(), 1);
        ASSERT_TRUE(Await(State::Idle));
        const double built = game.App().GetClock().frame;
        ASSERT_TRUE(Await(State::ManualControl));
        // Counts the opening in steps of 20 frames, so that 105 and 118 frames both give 5. One
        // entry in the set after three losses means that each opening took about as long.
        waits.insert(int(game.App().GetClock().frame - built) / 20);
        EXPECT_EQ(Place(), Vector{});
        EXPECT_EQ(player->StarsCount(), 0);
        EXPECT_FALSE(player->CarriedKey());
        EXPECT_EQ(maze->walls.tiles, walls);
    }
    EXPECT_EQ(waits.size(), 1u) << "the opening flight grew";
    EXPECT_EQ(TimesPlayed("door_presentation"), 1);
    EXPECT_EQ(std::ranges::count(host->Events(), "GameStart"), 4);
    EXPECT_EQ(std::ranges::count(host->Events(), "Achieved 200"), 1);
}

TEST_F(MazeVisit, AWhirlpoolThatOpensOverTheSwimmerDuringAPresentationTakesItAfterwards) {
    StartOwn(R"("PWS....T")");
    SwimRight(1);
    ASSERT_TRUE(Await(State::CollisionWithMaelstrom, 2));
    game.Play(3);
    // The swimmer is already caught, but the film to which this sound belongs has to wait until
    // the presentation ends.
    EXPECT_EQ(TimesPlayed("labirint2_loose"), 0);
    EXPECT_TRUE(Await(State::ManualControl));
    EXPECT_EQ(TimesPlayed("labirint2_loose"), 1);
    EXPECT_TRUE(steering->Active());
}

TEST_F(MazeVisit, AWinDuringARideAndAPresentationCountsAndNoWhirlpoolTakesItBack) {
    StartOwn(R"("P01R3T.")");
    const Ref<MaelstromController> pool =
        maze->object->Add(host->scope->LoadTemplate<MaelstromController>("Level/Maelstrom"), Vector{4, 0});
    maze->contacts.push_back(pool);
    SwimRight(0.5f);
    ASSERT_TRUE(Await(State::Win, 2));
    pool->touchable = true;
    PressBack();
    AwaitMap();
    EXPECT_EQ(TimesPlayed("door_presentation"), 1);
    EXPECT_EQ(host->Progress()["levelsProgress"]["1"], 0) << "a star on a current does not count";
}

TEST_F(MazeVisit, BackWorksDuringAPresentationAndBetweenTwoHints) {
    StartOwn(R"("P.S....T")");
    SwimRight(1.5f);
    ASSERT_FALSE(steering->Active());
    PressBack();
    AwaitMap();
    Enter(0);
    game.Play(1);
    game.Press(OnScreen(*Spot()));
    ASSERT_TRUE(game.PlayUntil([&] { return !steering->Active(); }, 5));
    game.Release();
    PressBack();
    AwaitMap();
    EXPECT_EQ(std::ranges::count(host->Events(), "ExitToGameMetaScreen"), 1) << "the lesson does not report it";
}

TEST_F(MazeVisit, PoisonAndDoorsStopTheSwimmerEvenInLongFrames) {
    StartOwn(R"("..E........", "P.~db.D.B.T")");
    // Waits until the poison has gone and come back, so that it has just begun and the cell stays
    // blocked through the long frames.
    for (const bool free : {true, false})
        ASSERT_TRUE(game.PlayUntil([&] { return maze->walls.IfFreePosition({2, 0}) == free; }, 7));
    host->scope->GetClock().scale = 40; // a frame is two thirds of a second, and nearly two cells
    SwimRight(0.05f);
    host->scope->GetClock().scale = 1;
    // The poison cell at x = 2 begins at 1.5, so a swimmer that was stopped in time is between 1
    // and 1.5.
    EXPECT_GT(Place().x, 1);
    EXPECT_LT(Place().x, 1.5f);
    ASSERT_TRUE(game.PlayUntil([&] { return maze->walls.IfFreePosition({2, 0}); }, 5));
    SwimRight(2.4f);
    EXPECT_LT(Place().x, 5.5f) << "the door is still opening";
    SwimRight(6);
    // The second door, at x = 8, begins at 7.5 and fits only the key from x = 4, which the swimmer
    // passed with the first key in hand.
    EXPECT_NEAR(Place().x, 7.1f, 0.1f) << "the second key was left lying";
}

TEST_F(MazeVisit, AnEaterLungesOnlyFromItsRestAndThenRestsAnew) {
    StartOwn(R"("..e..", "P.~.T")");
    const Ref<EvilEaterController> eater = game.Find<EvilEaterController>();
    const auto spits = [&] { return !maze->walls.IfFreePosition({2, 0}); };
    const auto lunges = [&] { return eater->object->Get<Figure>().Playing() == "Hit-Gravik"; };
    ASSERT_TRUE(game.PlayUntil(spits, 6));
    eater->HitAttack();
    EXPECT_FALSE(game.PlayUntil(lunges, 4));
    eater->HitAttack();
    EXPECT_TRUE(game.PlayUntil(lunges, 0.1f));
    // The lunge came about 4 seconds after the spit began, 1 of poison and 3 of the 4 of rest, so
    // the old rest had about a second left. Five quiet seconds show that a new one began.
    EXPECT_FALSE(game.PlayUntil(spits, 5));
    EXPECT_TRUE(game.PlayUntil(spits, 2));
}

TEST_F(MazeVisit, ACurrentCarriesOnceAndTurnsToRock) {
    StartOwn(R"("P0123....T")");
    SwimRight(0.3f);
    ASSERT_TRUE(Await(State::ManualControl, 2));
    EXPECT_NEAR(Place().x, 4, 0.1f);
    // The current's last cell, x = 4, where the swimmer is set down, does not turn to rock.
    EXPECT_THAT(maze->walls.tiles, ElementsAre(Vector{1, 0}, Vector{2, 0}, Vector{3, 0}));
}

TEST_F(MazeVisit, ABrokenLevelLeadsBackToTheMap) {
    Replace(R"("P0.T")");
    ComeToMap(1);
    TapPoint(1);
    game.Play(1);
    AwaitMap();
    PressBack();
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 1));
}

TEST_F(MazeVisit, TheDevelopersButtonOpensTheNextLevelAndSavesNothing) {
    host->record.Set("dev", true);
    ComeToMap(2);
    game.Tap(*game.Find<shared::DeveloperButtons>()->object->At("UnlockNext"));
    AwaitMap();
    EXPECT_EQ(TimesPlayed("stars_1"), 1);
    Enter(3);
    // Level 3 could be entered, yet the saved index is still the 2 that ComeToMap wrote.
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], 2);
}
