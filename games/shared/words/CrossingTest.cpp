/*
 * Plays the crossing as a child would, with taps, drags and simulated time, and checks what counts
 * as right, wrong or nothing at all. The fixture loads the real template, and each test builds a
 * level from a short text, spawns its bubbles in a known row and then starts the step it wants to
 * watch. Bubbles are addressed by their index in the live list, which shrinks with each pinned
 * one, so the indices in a test depend on the taps before.
 */
#include "games/shared/hero/HeroController.h"
#include "games/shared/testing/SharedScene.h"
#include "games/shared/testing/WordsChild.h"
#include "games/shared/words/IWordSounds.h"
#include "games/shared/words/ReadingLevelGenerator.h"
#include "games/shared/words/WordComponents.h"

using namespace engine;
using namespace shared;

namespace {

// IWordSounds::Of dereferences whatever player it finds, so the scene must have one, even if it is
// mute.
struct Silence : Component, IWordSounds {
    void PlayFx(const std::string&) override {}
    void SayName(const ReadingBubbleInfo&) override {}
};

struct River : SharedScene {
    River() {
        AddWordComponents(game.components);
        camera->size = 12;
        Load(R"({ "name": "Crossing", "template": "words/Crossing" })").Add<Silence>();
        crossing = Get<Crossing>("Crossing");
        crossing->WrongBubbleClicked.Subscribe(*game.scope, [this](const ReadingBubbleInfo&) { ++mistakes; });
    }

    void Build(std::string_view text) {
        crossing->Build(*ReadingLevelGenerator({}, {}).Generate(LevelOf(text)));
        // Levels follow one another along the river, so the camera has to go to where this one
        // starts.
        camera->object->position.x = crossing->NearNode().WorldPosition().x + 5;
    }
    void Spawn() {
        crossing->SpawnBubbles(crossing->bubbles->GenerateCells(Box::Around(camera->object->position + Vector{0, 5}, {24, 6})),
                               {});
        for (int place = 0; const auto& bubble : crossing->bubbles->GetBubbles()) // so that none hides another
            bubble->object->position = camera->object->position + Vector{3.f * float(place++), 4};
        // Bubbles are locked until they have appeared, and taps before that would be lost.
        game.Play(1);
    }
    Object& Bubble(int index) const { return *crossing->bubbles->GetBubbles().at(index)->object; }

    Ref<Crossing> crossing;
    WordsChild child{game};
    int mistakes = 0;
};

}

TEST_F(River, TapsTooEarlyOrDuringAFlightCountForNothing) {
    Build("m a m a");
    Spawn();
    game.Tap(Bubble(0));
    EXPECT_EQ(crossing->bubbles->GetBubbles().size(), 4u) << "no slot is lit";
    game.Play(0.6f); // it is just coming back

    const Task<> filled = crossing->FillPart();
    // The second M is as good as the first. It leaves the list at once, which is now m, a, a, and
    // the next two taps fall into its flight.
    game.Tap(Bubble(2));
    game.Tap(Bubble(0));
    game.Tap(Bubble(1));
    EXPECT_EQ(crossing->bubbles->GetBubbles().size(), 3u) << "the second M must not go to the first one's slot";
    // The slots still want a, m, a. From m, a, a these indices take the first a, then the m, then
    // the last a.
    for (const int index : {1, 0, 0}) {
        game.Play(1);
        game.Tap(Bubble(index));
    }
    game.Play(1);
    EXPECT_TRUE(filled.Succeeded());
    EXPECT_EQ(mistakes, 0);
}

TEST_F(River, AWrongBubbleComesBackAndAnyEqualGlyphIsRight) {
    Build("ma pa");
    ReadingLevel level = crossing->Level();
    // A second "ma" beside the wanted one, at index 2, after "ma" and "pa".
    level.parts[0].additional = {{.Id = 9, .Size = 2, .GlyphName = "ma"}};
    crossing->Build(level);
    Spawn();
    crossing->FillPart();
    game.Tap(Bubble(1));
    // The wrong "pa" is still away at this moment, which must not keep the extra "ma" from being
    // accepted.
    game.Tap(Bubble(2));
    game.Play(1);
    EXPECT_EQ(mistakes, 1);
    game.Tap(*crossing->GetRightBubble()->object);
    game.Play(1);
    EXPECT_THAT(game.FindAll<ReadingBubble>(), testing::IsEmpty());
    EXPECT_EQ(mistakes, 1);
}

TEST_F(River, WhoTapsAWrongBubbleAgainAndAgainHasMadeOneMistake) {
    // By the bubble's default times it is back 0.9 seconds after a wrong tap, so the shorter
    // pauses hit it while it is away and the longest about when it opens again.
    for (const float pause : {0.3f, 0.5f, 0.7f, 0.9f}) {
        Build("ma pa");
        Spawn();
        crossing->FillPart();
        // Taken once, as the finger stays in place while the bubble shrinks and returns.
        const Vector wrong = game.ScreenPointOf(Bubble(1));
        mistakes = 0;
        for (int taps = 0; taps < 4; ++taps) {
            game.Tap(wrong);
            game.Play(pause);
        }
        EXPECT_EQ(mistakes, 1) << pause;
    }
}

TEST_F(River, OnlyALongEnoughSwipeToTheRightCounts) {
    Build("ma ma"); // 7.4 long, of which half must be swiped
    int tooltips = 0;
    const Task<> swiped = crossing->AwaitSwipe(3, [&] { ++tooltips; });
    // To the left, upwards, and twice 3.6, which is just short of the 3.7 needed: two short swipes
    // must not add up to a long one.
    for (const Vector way : {Vector{-8, 0}, Vector{0, 8}, Vector{3.6f, 0}, Vector{3.6f, 0}})
        game.Drag(OnScreen({5, 0}), OnScreen(Vector{5, 0} + way));
    EXPECT_FALSE(swiped.Done());
    const Vector hero = crossing->hero->object->WorldPosition() + Vector{0, 1}; // many a child will pull him
    game.Press(OnScreen(hero));
    game.Move(OnScreen(hero + Vector{3.8f, 3}));
    game.Frame();
    EXPECT_TRUE(swiped.Succeeded()) << "the finger may still be down";
    // Longer than the tooltip's delay of 3, to show that a finished swipe no longer brings it up.
    game.Play(4);
    EXPECT_EQ(tooltips, 0);
}

TEST_F(River, PlatformsTouchAfterEachCloseAndOldOnesGo) {
    for (int level = 0; level < 5; ++level) {
        Build("a ma | cat");
        while (!crossing->LevelDone()) {
            const Task<> closed = crossing->ClosePart();
            ASSERT_TRUE(game.PlayUntil([&] { return closed.Done(); }));
            const auto row = At("Crossing/Train").FindAllBelow<ReadingPlatformBase>();
            // Front is the right edge of one platform and Back the left edge of the next, so a gap
            // or an overlap fails here.
            for (std::size_t i = 1; i < row.size(); ++i) EXPECT_NEAR(row[i - 1]->Front(), row[i]->Back(), 0.01f);
            crossing->Walk();
            game.Play(1); // the next swipe finds him on his way
        }
    }
    game.Play(5);
    EXPECT_NEAR(crossing->hero->object->WorldPosition().x, crossing->NearNode().WorldPosition().x, 0.01f);
    // Without removal the row would grow with each of the five levels.
    EXPECT_LT(game.FindAll<ReadingPlatformBase>().size(), 15u);
}

TEST_F(River, TheGridGrowsLeftwardsAndThenBubblesShareIt) {
    const Box area{{10, 0}, {16, 3}};
    // At a cell size of 2.8, an area of 6 by 3 has room for two columns and one row.
    EXPECT_EQ(crossing->bubbles->GenerateCells(area), (std::vector<Vector>{{10, 0}, {12.8f, 0}}));
    EXPECT_EQ(crossing->bubbles->GenerateCells(area, 3, 0).size(), 3u);
    // Columns are added at 7.2 and 4.4; the next would be at 1.6, left of the limit of 4, so it
    // stays at four cells.
    EXPECT_EQ(crossing->bubbles->GenerateCells(area, 9, 4).size(), 4u);
    Build("a b c");
    // An empty area still gives one cell, which all three bubbles must share.
    crossing->SpawnBubbles(crossing->bubbles->GenerateCells({}), {});
    game.Play(1);
    for (int index = 0; index < 3; ++index) EXPECT_LT(Bubble(index).position.Length(), 3);
}
