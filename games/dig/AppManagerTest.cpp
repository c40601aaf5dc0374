/*
 * Plays the dig game through its scenes and checks what a child would see and what the host is
 * told. DigVisit starts a visit, reaches a level and digs, and reads the results from the host's
 * progress, events and properties; the tests add the situation they are about. DigLevel repeats
 * its tests for each of the 16 levels. Progress in the host outlives ComeAgain, so a test with
 * several visits must either set it or count on it. The last test needs no scene and checks the
 * star calculation alone.
 */
#include "devserver/DevServer.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/physics/Body.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Folders.h"
#include "games/dig/CfgManager.h"
#include "games/dig/Games.h"
#include "games/dig/level/Ball.h"
#include "games/dig/level/Dish.h"
#include "games/dig/level/EntitiesFactory.h"
#include "games/dig/level/Mill.h"
#include "games/dig/level/Shovel.h"
#include "games/dig/map/LevelPoint.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/AwaitScene.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace dig;
using testing::ElementsAre;

namespace {

constexpr int levelCount = 16;

struct DigVisit : shared::GameTest {
    DigVisit() : GameTest(Games().front()) {}

    // Level 0 leaves the host's progress as it is, so a later visit can go on from what an earlier
    // one saved. For other levels RunCount 1 makes this a second visit, without the first-run
    // intro.
    void StartAt(int level) {
        if (level > 0) host->SetProgress(Json(Json::Members{{"CurrentLevelIndex", level}, {"RunCount", 1}}).Compact());
        host->Start();
        AwaitMap();
    }
    void AwaitMap() { shared::AwaitScene<LevelPoint>(game); }
    Object& Point(int level) { return At("Strip/Content/Level" + std::to_string(level)); }
    void Enter(int level) {
        while (Point(level).WorldPosition().x > 6) game.Drag({1200, 680}, {100, 680}, 0.1f);
        game.Tap(Point(level));
        AwaitPlay();
    }
    void AwaitPlay() {
        ASSERT_TRUE(game.PlayUntil([&] { return Playing(); }, 10));
    }
    // At a child's pace, with a finger that wavers by some millimetres, and only where the screen shows the sand.
    // False if the balls do not follow.
    bool Dig(const std::vector<Vector>& way) {
        game.Play(1);
        Vector at = way.front();
        int frames = 0;
        const auto arrive = [&](Vector goal) {
            // Moves by at most 0.04 units a frame and never past the goal, so 900 frames cover up
            // to 36 units. At 40 or lower on the screen the finger waits for the camera to follow,
            // and the frames go on counting.
            if (OnScreen(at).y > 40) at += (goal - at).Direction() * std::min(Distance(at, goal), 0.04f);
            // The waver depends on x alone, so a stroke straight down at x 0 stays straight.
            game.Move(OnScreen(at + Vector{0, 0.35f * std::sin(2.5f * at.x)}));
            return Distance(at, goal) < 0.01f;
        };
        game.Press(OnScreen(at));
        for (const Vector goal : way)
            for (frames = 0; !arrive(goal) && frames < 900;) ++frames;
        game.Release();
        return frames < 900;
    }
    void DigTheRecordedWay(int level) {
        host->scope->resources.SearchFirst("games/dig/test-resources");
        EXPECT_TRUE(Dig(LoadRecord<std::vector<std::vector<Vector>>>(*host->scope, "Solutions")->at(level)))
            << "The balls do not follow the way to the exit that games/dig/test-resources/Solutions.json has for level " << level;
    }
    // All that the screen shows, column after column.
    void DigEverything() {
        // Nine columns, from -5.6 to 5.6 in steps of 1.4, unless the play ends earlier.
        for (float x = -5.6f; x < 6 && Playing(); x += 1.4f) game.Drag({OnScreen({x, 0}).x, 700}, {OnScreen({x, 0}).x, 10}, 0.2f);
        game.Play(1);
    }
    void Scribble() {
        const auto anywhere = [] { return Vector{Random(200.f, 1080.f), Random(10.f, 700.f)}; };
        for (int i = 0; i < 40 && Playing(); ++i) game.Drag(anywhere(), anywhere(), 0.25f);
    }
    bool Playing() { return game.Find<Shovel>() && game.Find<Shovel>()->Running(); }
    float Top(int level) { return float(game.Find<CfgManager>()->GetLevelByIndex(level).Data.rows); }
    void TakeAwayAllSand() {
        game.Find<shared::Terrain>()->ExecuteClip({{-9, -9}, {9, -9}, {9, 99}, {-9, 99}}, shared::ClipType::Sub);
    }
    std::vector<Ref<Ball>> AwakeBalls() {
        std::vector<Ref<Ball>> balls = game.FindAll<Ball>();
        std::erase_if(balls, [](const Ref<Ball>& ball) { return !ball->IsActive(); });
        return balls;
    }
    // UpdateProgress saves the stars before the celebration, so this can return while the level is
    // still on the screen.
    std::int64_t AwaitStars(int level) {
        const auto stars = [&] { return host->Progress()["levelsProgress"][std::to_string(level)]; };
        EXPECT_TRUE(game.PlayUntil([&] { return !stars().IsNull(); }, 15));
        return stars().AsInteger();
    }
    void DropIntoDish(Ball& ball) { ball.object->SetWorldPosition(game.Find<Dish>()->object->WorldPosition() + Vector{0, 1}); }
    float Sand() { return game.Find<shared::Terrain>()->SolidShare(); }
};

struct DigLevel : DigVisit, testing::WithParamInterface<int> {};

}

TEST_F(DigVisit, TheFirstLevelIsWonSavedAndTheNextVisitGoesOn) {
    StartAt(0);
    EXPECT_EQ(TimesPlayed("first_run_tutorial_intro"), 1);
    // Level 1 is still closed: the tap is reported but enters nothing, hence the two LevelTap
    // events below.
    game.Tap(Point(1));
    Enter(0);
    EXPECT_TRUE(game.Find<shared::Hand>()->Shown());
    EXPECT_EQ(host->properties["Level"], "Tutorial");
    DigTheRecordedWay(0);
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());
    EXPECT_EQ(AwaitStars(0), 3);
    EXPECT_EQ(TimesPlayed("dragonEating"), 0);
    AwaitMap();
    EXPECT_EQ(host->Progress(), *Json::Parse(R"({"Version": "default_app_version", "CurrentLevelIndex": 1,
                                                 "levelsProgress": {"0": 3}, "RunCount": 1})"));
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "LevelTap", "LevelTap", "GameStart", "Achieved 200",
                                            "Achieved 300", "Achieved 400", "GameEnd", "Victory", "GameMetaScreenStart"));
    EXPECT_EQ(host->properties["GameLoopsFinished"], "1");
    EXPECT_EQ(host->Count("game.bi.on_progress_changed"), 1);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));

    ComeAgain();
    StartAt(0);
    EXPECT_EQ(Point(0).Get<LevelPoint>().status, shared::LevelStatus::Passed);
    EXPECT_EQ(Point(1).Get<LevelPoint>().status, shared::LevelStatus::Current);
    // Still the one from the first visit: RunCount was saved as 1 and is now 2.
    EXPECT_EQ(TimesPlayed("first_run_tutorial_intro"), 1);
}

TEST_P(DigLevel, ItsRecordedWayEarnsThreeStars) {
    const int level = GetParam();
    StartAt(level);
    // MaxLevelIndex is the number of levels here, not the last index.
    ASSERT_EQ(game.Find<CfgManager>()->MaxLevelIndex(), levelCount);
    Enter(level);
    DigTheRecordedWay(level);
    EXPECT_EQ(AwaitStars(level), 3);
    // Winning the last level ends the visit instead of leading back to the map.
    if (level == levelCount - 1) EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 15));
}
INSTANTIATE_TEST_SUITE_P(All, DigLevel, testing::Range(0, levelCount));

TEST_P(DigLevel, HoweverItIsDugTheDragonIsFedButOneStrokeDownEarnsNoThreeStars) {
    const int level = GetParam();
    const auto win = [&](const std::function<void()>& dig) {
        ComeAgain();
        // Without this, a second round at level 0 would find the stars of the round before it, and
        // AwaitStars would return at once.
        host->SetProgress("{}");
        StartAt(level);
        Enter(level);
        dig();
        for (int i = 0; i < 20 && Playing(); ++i) DigEverything();
        return AwaitStars(level);
    };
    EXPECT_GT(win([] {}), 0);
    EXPECT_GT(win([&] { Scribble(); }), 0);
    bool arrived = false;
    // From 0.9 below the top of the grid straight down almost to 0; with 20 rows that is from 19.1
    // to 0.1.
    const std::int64_t stars = win([&] { arrived = Dig({{0, Top(level) - 0.9f}, {0, 0.1f}}); });
    EXPECT_GT(stars, 0);
    // If the balls did not follow the stroke, DigEverything did the work, and the number of stars
    // says nothing about the stroke.
    if (arrived) EXPECT_LT(stars, 3);
}

TEST_P(DigLevel, NothingButSandHoldsABall) {
    const int level = GetParam();
    StartAt(level);
    Enter(level);
    game.Find<Dish>()->object->SetActive(false); // so that it goes on
    TakeAwayAllSand();
    // 29 places, from 0.4 to 11.6, so that balls come down all across the field.
    for (float x = 0.4f; x < 11.7f; x += 0.4f) {
        game.Find<EntitiesFactory>()->BuildCircles(4, {x, Top(level) + 2});
        game.Play(0.4f);
    }
    const auto through = [](const Ref<Ball>& ball) { return ball->object->WorldPosition().y < 0; };
    game.PlayUntil([&] { return std::ranges::all_of(AwakeBalls(), through); }, 15);
    for (const Ref<Ball>& ball : AwakeBalls())
        EXPECT_TRUE(through(ball)) << testing::PrintToString(ball->object->WorldPosition());
}

TEST_F(DigVisit, OnlyWhenDiggingMovesNothingAnyMoreTheVoiceNamesTheRestartButton) {
    const auto said = [&] { return TimesPlayed("stuck_0") + TimesPlayed("stuck_1"); };
    const auto beckons = [&] { return At("Buttons/Restart").Get<Figure>().Playing() == "Beckon"; };
    for (const float rest : {6.f, 6.1f, 6.2f}) { // the balls are looked at now and then
        ComeAgain();
        StartAt(2);
        Enter(2);
        game.Play(rest);
        EXPECT_EQ(said(), 0) << "they lie still, but on sand";
        EdgeCollider& trough = game.Find<EntitiesFactory>()->object->Add("Trough").Add<EdgeCollider>();
        // The trough catches the balls once the sand is gone, so that they come to rest where
        // digging can no longer move them.
        trough.points = {{0, 9.5f}, {6, 6}, {12, 9.5f}};
        TakeAwayAllSand();
        game.Play(0.4f);
        EXPECT_EQ(said(), 0) << "they have just been freed";
    }
    EXPECT_TRUE(game.PlayUntil(beckons, 10));
    EXPECT_EQ(said(), 1);
    AwakeBalls().back()->object->position.y += 2;
    game.Play(0.5f);
    EXPECT_FALSE(beckons());

    game.Tap(At("Buttons/Restart"));
    game.Play(1);
    AwaitPlay();
    game.Play(5);
    // The new try starts on sand again, and the trough went with the old scene, so the hint is not
    // repeated.
    EXPECT_EQ(said(), 1);
}

TEST_F(DigVisit, TheCameraLeavesABallThatRestsWhileTheOthersWaitOutOfSight) {
    StartAt(10);
    Enter(10);
    game.Play(1);
    const Ref<Ball> astray = AwakeBalls().back();
    astray->object->SetWorldPosition({0.5f, 4.5f}); // a cave far below
    game.Play(1.5f);
    // At first the camera follows the lone ball down; once that has lain still for a while, the
    // camera returns to the others.
    EXPECT_LT(Camera::Main()->object->position.y, 10);
    game.Play(5);
    EXPECT_GT(Camera::Main()->object->position.y, 15);
}

TEST_F(DigVisit, TheMapShowsTheLevelThatWaits) {
    // Level 0 must come first, as StartAt(0) would keep the progress of an earlier round.
    for (const int level : {0, 7, levelCount - 1}) {
        StartAt(level);
        EXPECT_LT(std::abs(Point(level).WorldPosition().x), 7) << level;
        ComeAgain();
    }
}

TEST_F(DigVisit, NothingOfATryOutlivesItsRestart) {
    StartAt(3);
    Enter(3);
    game.Play(0.5f);
    const int maxPoints = game.Find<EntitiesFactory>()->MaxPoints();
    EXPECT_EQ(maxPoints, 22);
    const Ref<Shovel> old = game.Find<Shovel>();
    game.Tap(At("Buttons/Restart"));
    // The old scene is still there after the tap; a ball in its dish must no longer win.
    DropIntoDish(*game.FindAll<Ball>().back());
    ASSERT_TRUE(game.PlayUntil([&] { return !old; }, 2));
    AwaitPlay();
    EXPECT_EQ(game.Find<EntitiesFactory>()->MaxPoints(), maxPoints);
    EXPECT_EQ(host->properties["Restarts"], 1);
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "LevelTap", "GameStart", "Restart"));

    DropIntoDish(*game.FindAll<Ball>().back());
    EXPECT_EQ(AwaitStars(3), 1); // a single ball feeds the dragon
    AwaitMap();
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], 4);
}

TEST_F(DigVisit, NoFingerDigsBeforePlayOrInAPauseAndAnIdleChildGetsATip) {
    StartAt(1);
    // Not Enter, which would wait for the play: the first press has to come before it.
    game.Tap(Point(1));
    game.Play(1);
    const float whole = Sand();
    host->SetPaused(true);
    host->SetPaused(false);
    game.Press({400, 100});
    AwaitPlay();
    // The finger has been down since before the play, so its movement must not dig; it takes a
    // press during the play.
    game.Move({500, 100});
    game.Release();
    host->SetPaused(true);
    game.Drag({400, 100}, {500, 100});
    host->SetPaused(false);
    EXPECT_EQ(Sand(), whole);
    game.Drag({400, 100}, {420, 100});
    EXPECT_LT(Sand(), whole);
    game.Play(5.5f);
    EXPECT_EQ(TimesPlayed("inaction_0"), 1);
}

TEST_F(DigVisit, TheDragonAlsoEatsTheBallsThatComeAfterTheLiftHasLeft) {
    StartAt(1);
    Enter(1);
    game.Play(0.5f);
    const std::vector<Ref<Ball>> balls = game.FindAll<Ball>();
    DropIntoDish(*balls.back());
    Figure& dragon = At("Cave/Dragon").Get<Figure>();
    // One ball sends the dish on its way; below -8 it has left, so the next ball has to reach the
    // dragon without it.
    ASSERT_TRUE(game.PlayUntil([&] { return game.Find<Dish>()->object->position.y < -8; }, 5));
    balls.front()->object->SetWorldPosition({-5, -12});
    ASSERT_TRUE(game.PlayUntil([&] { return dragon.Playing() == "Eat"; }, 5));
    game.Play(0.1f);
    EXPECT_TRUE(balls.front()) << "it flies into the mouth";
    ASSERT_TRUE(game.PlayUntil([&] { return dragon.Playing() != "Eat"; }, 5));
    EXPECT_FALSE(game.Find<Ball>());
}

TEST_F(DigVisit, APassedLevelWithoutAnEntryLeadsBackToTheMap) {
    StartAt(2);
    // The progress stands at 2 but holds no stars for level 1, so this is a passed level without
    // an entry; winning it must not move CurrentLevelIndex.
    Enter(1);
    DropIntoDish(*game.FindAll<Ball>().back());
    AwaitMap();
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], 2);
    EXPECT_EQ(game.Logged("passed not current level"), 1);
}

TEST_F(DigVisit, ABallWakesASleeperAndThatOneWakesItsNeighbours) {
    StartAt(14);
    Enter(14);
    std::vector<Ref<Ball>> sleepers = game.FindAll<Ball>();
    const Ref<Ball> awake = sleepers.back();
    std::erase_if(sleepers, [](const Ref<Ball>& ball) { return ball->IsActive(); });
    constexpr int inARow = 5;
    for (int i = 0; i <= inARow; ++i) { // high above the sand, with gaps of a hair's breadth
        sleepers.at(i)->object->scale = Vector::Both(0.4f);
        // The first five stand 0.57 apart, from 0 to 2.28; the sixth, at 4, is out of reach and
        // has to sleep on.
        sleepers[i]->object->SetWorldPosition({i < inARow ? 0.57f * float(i) : 4, 40});
    }
    // Placed right on the first sleeper, so that those further along can be woken only by their
    // neighbours.
    awake->object->SetWorldPosition({0, 40});
    game.Play(0.1f);
    for (int i = 0; i <= inARow; ++i) EXPECT_EQ(sleepers[i]->IsActive(), i < inARow) << i;
}

TEST_F(DigVisit, AMillKeepsToItsLimit) {
    StartAt(6);
    Enter(6);
    game.Play(20);
    EXPECT_NEAR(game.Find<Mill>()->object->Get<Body>().angularVelocity, -100, 15);
}

TEST_F(DigVisit, LevelsFromAServerAreCheckedBeforeTheGameStarts) {
    const std::string grid = "[[{}, {}], [{}, {}]]";
    const struct {
        std::string level, stars;
        bool fit;
    } cases[] = {
        {grid, "{}", true},
        {"[]", "{}", false},
        {"", "{}", false},
        {R"([[{"Data": [{"Key": "spawnPoint", "Value": [{"Key": "type", "Value": 2}, {"Key": "count", "Value": 1e9}]}]}, {}],
                     [{}, {}]])",
         "{}", false},
        {grid, R"({"0": [1, 2]})", false},
        {grid, R"({"0": [3, 2, 1]})", false}};
    devserver::DevServer server;
    server.Serve("/root", R"({"ConfigUrls": {"LevelsCfgUrl": [")" + server.Url("/level") + R"("], "LevelsSettingsUrl": ")" +
                              server.Url("/stars") + R"(", "MapCfgUrl": ")" + server.Url("/map") + R"("}})");
    server.Serve(
        "/map",
        R"([[{"Data": [{"Key": "levelPoint", "Value": [{"Key": "levelIndex", "Value": 0}, {"Key": "skin", "Value": 9}]}]}]])");
    for (const auto& [level, stars, fit] : cases) {
        server.Serve("/level", level);
        server.Serve("/stars", stars);
        // The count of log entries outlives a visit, so only a rise above it shows a new refusal.
        const int refusals = game.Logged("[AppManager.Init]");
        host->record.Set("configUrl", server.Url("/root"));
        host->Start();
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<CfgManager>()); }, 1));
        // Must be set before Init gets to LoadRemoteConfigs, which reads it to choose between
        // files and server.
        game.Find<CfgManager>()->useLocalConfigs = false;
        ASSERT_TRUE(game.WaitUntil([&] { return game.Find<LevelPoint>() || game.Logged("[AppManager.Init]") > refusals; }));
        // The map has a single point, so the size is 1 for a fit level and 0 for a refused one.
        EXPECT_EQ(game.FindAll<LevelPoint>().size(), fit) << level << stars;
        EXPECT_EQ(host->Count("game.bi.game_started"), fit);
        game.Play(1);
        // After a refusal Init waits for good, and back has to lead out of that too.
        PressBack();
        EXPECT_TRUE(Left());
        ComeAgain();
    }
}

TEST_F(DigVisit, BackWhileTheLevelsLoadEndsTheStart) {
    devserver::DevServer server;
    server.Serve("/root", R"({"ConfigUrls": {"LevelsCfgUrl": ["a"], "LevelsSettingsUrl": "b", "MapCfgUrl": "c"}})");
    server.Misbehave("/root", {.never = true});
    host->record.Set("configUrl", server.Url("/root"));
    host->Start();
    ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<CfgManager>()); }, 1));
    game.Find<CfgManager>()->useLocalConfigs = false;
    ASSERT_TRUE(game.WaitUntil([&] { return server.Count("/root") == 1; }));
    game.Play(0.5f);
    PressBack();
    EXPECT_TRUE(Left());
    // Had Init survived the press, it could now go on to report a start or play music.
    server.Behave();
    game.Play(1);
    EXPECT_EQ(host->Count("game.bi.game_started"), 0);
    EXPECT_EQ(TimesPlayed("music"), 0);
}

TEST_F(DigVisit, ADoubleTapOnBackLeavesOnlyTheLevel) {
    StartAt(1);
    Enter(1);
    game.Tap(*Back());
    game.Play(0.15f);
    // The second tap must not count for the map as well, where back would end the visit.
    game.Tap(*Back());
    AwaitMap();
    EXPECT_FALSE(Left());
    EXPECT_THAT(host->Events(),
                ElementsAre("GameMetaScreenStart", "LevelTap", "GameStart", "ExitToGameMetaScreen", "GameMetaScreenStart"));
}

TEST(DigStars, AShareOnAThresholdEarnsItsStarAndHalvesGoToTheEvenNumber) {
    // 1 of 8 is 12.5 percent, rounded to 12 and thus below 13, yet a single ball earns one star. 3
    // of 8 is 37.5, rounded to 38, and reaches the second threshold. 25 of 20 is above 100 and
    // still gives three.
    const struct {
        int entries, maxPoints, stars;
    } cases[] = {{0, 20, 0}, {1, 8, 1}, {13, 100, 1}, {3, 8, 2}, {89, 100, 2}, {18, 20, 3}, {25, 20, 3}};
    for (const auto& [entries, maxPoints, stars] : cases)
        EXPECT_EQ(CalculateStarsCount(entries, {13, 38, 90}, maxPoints), stars) << entries << " of " << maxPoints;
}
