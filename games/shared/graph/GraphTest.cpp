/*
 * Sends a hero over a small level and checks where he ends, what he did on the way and which
 * events came. WalkGraph loads the scene and counts arrivals and finishes; a test gives an order,
 * lets Watch play until the next arrival and compares his place. The steps of a test build on one
 * another: he sets off from where the last one left him, and the counters are not set back. The
 * last test has no scene and checks plain geometry.
 */
#include "engine/figures/Figure.h"
#include "games/shared/graph/Hero.h"
#include "games/shared/graph/MathUtils.h"
#include "games/shared/testing/SharedScene.h"

using namespace shared;
using namespace shared::graph;
using engine::Ref, engine::Vector;

namespace {

struct Gate : GraphObject {
    WalkResult OnWalked(GraphTraveler&) override { return answer; }
    WalkResult answer = WalkResult::Blocked;
};

// A - B - C is ground, with D above on a fork from B. From C a jump leads to the lone stone S, and from there to E - F - G.
// From A he may walk one way to the ground X - Y, where the way to Z is a dance.
struct WalkGraph : SharedScene {
    WalkGraph() {
        AddGraphComponents(game.components);
        scene = game.Load(R"({ "uses": "shared::graph", "LevelGraph": { "startNode": "B", "finishNode": "F" }, "children": [
            { "name": "Hero", "template": "hero/GraphHero" },
            { "name": "A", "at": [-4, 0], "Node": { "transitions": [{ "nextStage": "../B" }, { "nextStage": "../X", "heroAnimationKind": "Sniff" }] } },
            { "name": "X", "at": [-6, 0], "Node": { "transitions": [{ "nextStage": "../Y" }] } },
            { "name": "Y", "at": [-8, 0], "Node": { "transitions": [{ "nextStage": "../Z", "heroAnimationKind": "Finish" }] } },
            { "name": "Z", "at": [-9, 0], "Node": {} },
            { "name": "B", "Node": { "transitions": [{ "nextStage": "../C" }, { "nextStage": "../D" }] } },
            { "name": "C", "at": [4, 0], "Node": { "transitions": [{ "nextStage": "../S", "heroAnimationKind": "Jump", "jumpParameter": -5 }] } },
            { "name": "D", "at": [3, 4], "Node": { "scale": 0.5 } },
            { "name": "S", "at": [7, 0], "Node": { "transitions": [{ "nextStage": "../E", "heroAnimationKind": "Drop" }] } },
            { "name": "E", "at": [9, -2], "Node": { "transitions": [{ "nextStage": "../F" }] } },
            { "name": "F", "at": [11, -2], "Node": { "finish": true, "transitions": [{ "nextStage": "../G" }] } },
            { "name": "G", "at": [13, -2], "Node": {} } ] })");
        game.Frame();
        level = scene->Get<LevelGraph>();
        traveler = Get<GraphTraveler>("Hero");
        traveler->OnNodeReached.Subscribe(*level, [this](const GraphPosition&) { ++arrivals; });
        level->OnLevelFinish.Subscribe(*level, [this] { ++finishes; });
    }

    std::string Playing() const { return Get<HeroController>("Hero").GetFigure().Playing(); }
    Node& N(const std::string& name) const { return Get<Node>(name); }
    GraphPosition Near(Vector point) const { return level->playerGraph.GetNearestPosition(point, GraphDirection::Right); }
    // What he did until he stood again: Walk, Turn, Jump.
    std::string Watch() {
        std::string done;
        game.PlayUntil(
            [&, before = arrivals] {
                // The letters follow the order of GraphTraveler::State: 0 idle, 1 walk, 2 turn, 3
                // jump. A state that lasts many frames gives one letter and idle gives none, so
                // two jumps with just a rest between them read as a single J.
                const char now = " WTJ"[int(traveler->GetState())];
                if (now != ' ' && !done.ends_with(now)) done += now;
                highest = std::max(highest, At("Hero").position.y);
                return arrivals > before;
            },
            20);
        game.Frame();
        return done;
    }
    void ExpectAt(Vector point) const {
        EXPECT_LT(Distance(At("Hero").position, point), 0.05f) << traveler->Position().ToString();
    }

    Ref<LevelGraph> level;
    Ref<GraphTraveler> traveler;
    int arrivals = 0, finishes = 0;
    float highest = 0;
};

}

TEST_F(WalkGraph, HeWalksTurnsAndJumpsToWhereHeIsSent) {
    struct Leg {
        Vector to;
        std::string does;
        Vector scale;
    };
    // From C to D he turns left, walks to B, turns right there and walks up the fork, hence TWTW.
    // In the last leg one J stands for two flights, to S and down to E, because the tiny edge on
    // which he lands at S does not set the walking state.
    for (const Leg& leg : {Leg{{2, 0}, "W", {1, 1}},
                           {{1, 0}, "TW", {-1, 1}},
                           {{-3, 0}, "W", {-1, 1}},
                           {{4, 0}, "TW", {1, 1}},
                           {{3, 4}, "TWTW", {0.5f, 0.5f}},
                           {{10, -2}, "TWTWJW", {1, 1}}}) {
        level->MovePlayerToNode(Near(leg.to));
        EXPECT_EQ(Watch(), leg.does) << leg.to.x;
        ExpectAt(leg.to);
        EXPECT_EQ(At("Hero").scale, leg.scale) << leg.to.x;
    }
    EXPECT_TRUE(N("S").visited);
    level->MovePlayerToNode(N("A")); // no way leads back
    EXPECT_EQ(Watch(), "");
    ExpectAt({10, -2});
    for (int times = 0; times < 2; ++times) {
        traveler->ManualStart(level->playerGraph, N("B"), GraphDirection::Left);
        EXPECT_EQ(At("Hero").scale.x, -1);
    }
}

TEST_F(WalkGraph, AJumpIsFlownToItsEndWhateverHeIsToldMeanwhile) {
    EXPECT_FALSE(traveler->IsPathToPositionExists(Near({10, -2}), false));
    level->GoToFinishNode();
    // Both orders below are to come while he is in the air. The one to A has no way and changes
    // nothing; the one to S replaces the finish as his target, so he stays on the stone.
    ASSERT_TRUE(game.PlayUntil([&] { return At("Hero").position.y > 0.1f; }));
    level->MovePlayerToNode(N("A"));
    level->MovePlayerToNode(N("S"));
    Watch();
    ExpectAt({7, 0});
    // With jumpParameter -5 and the usual jumpHeight of 3 the arc is a plain parabola, highest
    // half way: 0.5 * 0.5 * 3 = 0.75.
    EXPECT_NEAR(highest, 0.75, 0.02);
    EXPECT_EQ(finishes, 0);
}

TEST_F(WalkGraph, TheFinishStopsHimOnceAndThenLetsHimPass) {
    level->MovePlayerToNode(N("G"));
    Watch();
    ExpectAt({11, -2});
    level->GoToPostFinishNode();
    Watch();
    ExpectAt({13, -2});
    // Leaving F does not count as coming to it, so the count is still 1 after he has gone on to G.
    // The way back from G reaches it anew.
    EXPECT_EQ(finishes, 1);
    level->GoToFinishNode();
    Watch();
    EXPECT_EQ(finishes, 2);
}

TEST_F(WalkGraph, AnObjectOrADisabledNodeHoldsHimUp) {
    Gate& gate = scene->Add<Gate>();
    gate.PlaceAt(Near({2, 0}).GetInversed());
    level->MovePlayerToNode(N("C"));
    Watch();
    ExpectAt({2, 0});
    gate.answer = WalkResult::Destroyed;
    N("C").isEnabled = false;
    level->MovePlayerToNode(N("C"));
    EXPECT_EQ(Watch(), "");
    N("C").isEnabled = true;
    traveler->StartMove(GraphDirection::Right);
    Watch();
    ExpectAt({4, 0});
    EXPECT_TRUE(traveler->Position().edge->objects.empty());

    level->MovePlayerToNode(N("A"));
    game.Play(1.5f);
    // The last second runs without the level. Leave must have ended the walk by then, since its
    // next frame would read edges that went with the graph.
    level->Destroy();
    game.Play(1);
    EXPECT_EQ(traveler->GetState(), GraphTraveler::State::Idle);
}

TEST_F(WalkGraph, AOneWayWalkEndsOnGroundAndAFinishEdgeInADance) {
    // The target is the far end of the one-way edge from A, so he stops at X. StartMove then has
    // to carry him on over the ground beside it, X - Y.
    traveler->MoveTo(GraphPosition(N("A").GetEdge(N("X")), N("A"), 1));
    Watch();
    ExpectAt({-6, 0});
    traveler->StartMove(GraphDirection::Left);
    Watch();
    ExpectAt({-8, 0});
    level->MovePlayerToNode(N("X"));
    Watch();
    level->MovePlayerToNode(N("Z"));
    Watch();
    // The dance is done at Y, where the edge to Z begins; he is not moved to Z.
    ExpectAt({-8, 0});
    EXPECT_EQ(Playing(), "joy");
}

TEST_F(WalkGraph, AStraightMoveTakesHimOffTheGraphWalking) {
    Hero& hero = Get<Hero>("Hero");
    hero.OnReachTarget.Subscribe(hero, [&] { ++finishes; });
    level->MovePlayerToNode(N("A"));
    game.Play(1.5f);
    hero.StartMove(At("D"), 3);
    game.Play(0.5f);
    EXPECT_EQ(std::pair(Playing(), hero.Controller().Facing()), std::pair(std::string("walk"), TurnAroundType::Right));
    game.Play(3);
    ExpectAt({3, 4});
    EXPECT_EQ(std::pair(Playing(), finishes), std::pair(std::string("idle"), 1));
}

TEST_F(WalkGraph, HeKicksHangsInTheHandAndSniffsAgainWhenATapHasWokenHim) {
    Hero& hero = Get<Hero>("Hero");
    hero.Kick();
    game.Play(2);
    EXPECT_EQ(TimesPlayed("fx_gravik_kick"), 1);
    hero.GetGrabbed();
    // Eleven seconds outlast the longest idle time of ten, so a timer that ran on in the hand or
    // in his sleep would show as a sniff.
    game.Play(11);
    hero.GetDropped();
    EXPECT_EQ(Playing(), "alight");
    hero.Sleep();
    game.Play(11);
    EXPECT_EQ(TimesPlayed("fx_gravik_sniff"), 0);
    game.Tap(At("Hero"));
    EXPECT_TRUE(game.PlayUntil([&] { return Playing() == "sniff"; }, 13));
}

TEST_F(WalkGraph, KnowsItsDistancesSwitchesAndNearestPlaces) {
    PlayerGraph& graph = level->playerGraph;
    EXPECT_EQ(graph.GetNearestPathDistance(N("A"), N("D")), 9);
    EXPECT_EQ(graph.GetNearestEdge(N("A"), N("G")), N("A").GetEdge(N("B")));
    EXPECT_FALSE(graph.GetNearestEdge(N("G"), N("A")));
    EXPECT_FLOAT_EQ(graph.GetMeleeDistance(Near({-1, 0}), Near({2, 0})), 3);
    graph.ChooseDefaultDirection(N("B"), GraphDirection::Right, {N("G")});
    EXPECT_EQ(graph.GetStartPosition(N("B"), GraphDirection::Right).ToString(), "B->D 0%");
    graph.RotateSwitch(N("B"), GraphDirection::Right);
    EXPECT_EQ(graph.GetStartPosition(N("B"), GraphDirection::Right).ToString(), "B->C 0%");
    // No ground goes left from A, so he starts at the end of A - B and looks left, out of it.
    EXPECT_EQ(graph.GetStartPosition(N("A"), GraphDirection::Left).ToString(), "B->A 100%");
    EXPECT_EQ(graph.GetNearestPositionByX(-1).ToString(), "A->B 75%");
    // The place is 0.2 from B - C and 0.68 from B - D, but about 1.02 from the end of A - B, so
    // two edges are in reach and the nearer comes first.
    const auto near = graph.GetNearestPositionsToRay({1, 0.2f}, 1);
    ASSERT_EQ(near.size(), 2u);
    EXPECT_EQ(near.front().first.ToString(), "B->C 25%");
}

TEST(GraphGeometry, ThrowsHitAndLinesMeetCirclesAndBoxes) {
    using namespace MathUtils;
    for (const bool shelter : {false, true}) {
        // Over the 6 units to the target the height has to come down from 1 to 0 after `time`
        // seconds. Shelter asks for the higher of the two arcs, steeper than 45 degrees.
        const float angle = AimAt({1, 1}, {-5, 0}, -10, 12, shelter).value(), time = 6 / (12 * std::cos(angle));
        EXPECT_NEAR(1 + 12 * std::sin(angle) * time - 5 * time * time, 0, 0.01);
        EXPECT_EQ(angle > engine::pi / 4, shelter);
    }
    EXPECT_FALSE(AimAt({}, {50, 0}, -10, 12, false));
    EXPECT_EQ(CrossLineSegmentAndCircle({}, {4, 0}, {3, 0}, 2), std::vector{0.25f});
    const engine::Box box{{-2, -1}, {2, 1}};
    EXPECT_EQ(GetPointOfIntersectionOfTheLineAndBorder({-5, 0}, {-6, 0}, box).x, -2);
    EXPECT_EQ(GetPointOfIntersectionOfTheLineAndBorder({1, 0}, {0, 0}, box).x, 2);
    EXPECT_EQ(GetPointOfIntersectionOfTheLineAndBorder({-5, 3}, {-6, 3}, box).x, -6);
}
