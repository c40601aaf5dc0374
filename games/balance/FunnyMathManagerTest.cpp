#include "games/balance/FunnyMathManager.h"
#include "engine/base/Strings.h"
#include "games/balance/Games.h"
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "games/shared/lessons/hints/LineVisuals.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace balance;
using testing::ElementsAre;

namespace {

struct BalanceVisit : shared::GameTest {
    BalanceVisit() : GameTest(Games().front()) {}

    // Its one stage has a platform for each of these values, and a single slot on it.
    void StartWithNumbers(const std::string& more = "") {
        host->config = *Json::Parse(
            R"({ "GlobalSettingsConfig": { "AllowErrorsCount": 1 }, "AgesConfig": { "StageDiapasons": [)" + more + R"(] },
            "StagesConfigs": [{ "Stage": 1, "StageType": "Numbers", "PlatformsCount": 3, "PlatformMaxValue": 1,
                                "ObjectConfigs": [{ "RandomValues": [1] }, { "RandomValues": [2] }, { "RandomValues": [3] }] }] })");
        SetParams(R"({ "stage": 1 })");
        host->Start();
        AwaitLevel();
    }
    // Until the next one's bubbles have flown apart; false if the game ends instead.
    bool AwaitLevel() {
        const auto isReady = [&] {
            const auto levels = game.FindAll<Level>();
            return levels.size() == 1 && levels[0] != level && levels[0]->IsPlaying() && levels[0]->FirstEmptySlot();
        };
        EXPECT_TRUE(game.PlayUntil([&] { return Left() || isReady(); }));
        if (Left()) return false;
        level = game.Find<Level>();
        game.Play(1);
        return true;
    }
    void AwaitUnlock() {
        game.PlayUntil([&] { return !shared::InputEventSystem::Of(*level).IsLocked(); });
    }
    void Flick(const Bubble& bubble, Vector to) { game.Drag(OnScreen(*bubble.object), OnScreen(to), 0.05f); }
    void Drag(const Bubble& bubble, const Component& to) {
        AwaitUnlock();
        Flick(bubble, to.object->WorldPosition());
        game.Play(0.5f);
    }
    void FollowHints() {
        for (int moves = 0; !level->IsAllPlatformsOnZero(); ++moves) {
            const std::optional<Level::Move> move = level->SuitableMove();
            ASSERT_TRUE(move && moves < 20);
            Drag(*move->bubble, *move->slot);
        }
    }
    Bubble& BubbleOf(int value) const {
        return **std::ranges::find(level->bubbles->All(), value, [](auto& one) { return one->content.Value; });
    }
    Slot& SlotFor(int value) const {
        return *(*std::ranges::find(level->platforms, value, [](auto& one) { return one->info.ObjectInfos[0].Value; }))->slots[0];
    }
    bool HandShows() const { return bool(game.Find<shared::TutorialVisualDragging>()); }
    int Said(int phrase) const { return TimesPlayed("tutorial_platforms_tutorial_platforms_" + std::to_string(phrase)); }

    Ref<Level> level;
};

}

TEST_F(BalanceVisit, TalksThroughTheTutorialAndEndsWithTheKeyWhenTimeIsOver) {
    std::vector<std::string> heard;
    const Subscription listening = kit::MathTrigger::TriggerPerformed.Subscribe(
        [&](const kit::MathTrigger& one) { heard.push_back(Format("{0}:{1}:{2}", int(one.Type), one.Step, one.Stage)); });
    SetParams(R"({ "sessionSeconds": 30 })");
    host->Start();
    AwaitLevel();
    ASSERT_TRUE(game.PlayUntil([&] { return HandShows(); }));
    Drag(*level->AnyUnpinnedBubble(), *level->FirstEmptySlot());
    ASSERT_TRUE(game.PlayUntil([&] { return Said(5); }));
    FollowHints();

    ASSERT_TRUE(AwaitLevel());
    EXPECT_EQ(level->info.Kind, LevelKind::Shapes);
    game.Play(8);
    FollowHints();
    EXPECT_FALSE(AwaitLevel());
    for (const int phrase : {1, 2, 3, 4, 5, 15, 8, 7}) EXPECT_EQ(Said(phrase), 1) << phrase;
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.won"));
    EXPECT_TRUE(host->reward);
    EXPECT_EQ(TimesPlayed("key_claimed_1") + TimesPlayed("key_claimed_2") + TimesPlayed("key_claimed_3"), 1);
    EXPECT_THAT(heard, ElementsAre("0:1:Tutorial", "2:1:Tutorial", "4:1:Tutorial", "5:1:Tutorial", "6:1:Tutorial", "3:1:Tutorial",
                                   "2:2:8", "4:2:8", "5:2:8", "6:2:8", "3:2:8", "1:2:8"));
}

// One of each kind, heavy and mixed ones too. The child first fills the slots anyhow.
TEST_F(BalanceVisit, HintsLeadOutOfAnyMuddle) {
    SetParams(R"({ "stage": 10, "sessionSeconds": 9999 })");
    host->Start();
    for (const int stage : {23, 32, 47, 51, 63, 73, 73}) {
        ASSERT_TRUE(AwaitLevel());
        while (!level->IsAllPlatformsOnZero() && level->FirstEmptySlot())
            Drag(*level->AnyUnpinnedBubble(), *level->FirstEmptySlot());
        ASSERT_NO_FATAL_FAILURE(FollowHints());
        ASSERT_TRUE(game.PlayUntil([&] { return !level->IsPlaying(); }, 5));
        game.Find<FunnyMathManager>()->LoadLevel(stage);
    }
    EXPECT_EQ(game.FindAll<shared::Friend>().size(), 3u); // who was met last, is met now, and waits
}

TEST_F(BalanceVisit, ADropFliesSwapsOrPins) {
    StartWithNumbers();
    Bubble &one = BubbleOf(1), &two = BubbleOf(2);
    const auto near = [](const Bubble& bubble, Vector at) { return Distance(bubble.object->WorldPosition(), at) < 0.5f; };

    const Vector first = one.object->WorldPosition(), second = two.object->WorldPosition();
    Drag(one, two);
    EXPECT_TRUE(near(one, second) && near(two, first));

    Drag(one, SlotFor(3));
    EXPECT_EQ(SlotFor(3).OwnerPlatform->Weight(), -2);
    Drag(two, one);
    EXPECT_EQ(SlotFor(3).OwnerPlatform->Weight(), -1);
    EXPECT_TRUE(near(one, first));

    game.Play(1);
    game.Tap(*two.object);
    EXPECT_EQ(SlotFor(3).OwnerPlatform->Weight(), -3);

    one.FloatAt({0, 2});
    Flick(one, {8, 3.5f});
    game.Play(0.5f);
    EXPECT_TRUE(near(one, {5.9f, 3.11f})) << "where its way leaves the field";
}

TEST_F(BalanceVisit, ASmallFingerTakesTheNearestBubbleFromBesideIt) {
    StartWithNumbers();
    BubbleOf(1).FloatAt({0, 2});
    BubbleOf(2).FloatAt({1.7f, 2});
    BubbleOf(3).FloatAt({-4, 2});
    for (const auto& [at, nearest] : {std::pair{Vector{0, 1.15f}, 1}, {{0.89f, 2}, 2}}) {
        game.Press(OnScreen(at));
        EXPECT_TRUE(BubbleOf(nearest).Finger()) << nearest;
        game.Release();
    }
}

TEST_F(BalanceVisit, ABubbleThatFloatsOverAnEmptySlotDoesNotBarIt) {
    StartWithNumbers();
    for (const int dragged : {1, 2}) {
        BubbleOf(1).FloatAt(SlotFor(dragged).object->WorldPosition() + Vector{0, 0.3f});
        Drag(BubbleOf(dragged), SlotFor(dragged));
        EXPECT_EQ(SlotFor(dragged).PinnedBubble.Get(), &BubbleOf(dragged));
    }
}

TEST_F(BalanceVisit, BubblesComeBackIntoAFlatterWindow) {
    StartWithNumbers();
    BubbleOf(1).FloatAt({0, 3.4f});
    game.screenSize = {1024, 1024 / 2.33f};
    game.Play(1);
    for (const Ref<Bubble>& bubble : level->bubbles->All()) EXPECT_TRUE(bubble->bounds.Contains(bubble->object->WorldPosition()));
}

TEST_F(BalanceVisit, NineBubblesHideNoDotOfEachOther) {
    game.screenSize = {1680, 720}; // where they have the least room
    StartWithNumbers();
    const PlatformInfo three{LevelKind::Numbers, Objects(3, {.Weight = 1, .Value = 1})};
    BubblesController& bubbles = *game.Find<Cave>()->AddLevel({.PlatformInfos = {three, three, three}}).bubbles;
    for (int layout = 0; layout < 10; ++layout, bubbles.ForceSetBubblesToRandomPositions())
        for (const Ref<Bubble>& one : bubbles.All())
            for (const Ref<Bubble>& other : bubbles.All())
                EXPECT_TRUE(one == other || Distance(one->object->position, other->object->position) > 1.2f);
}

TEST_F(BalanceVisit, TheLaterOfTwoBubblesTakesTheSlot) {
    StartWithNumbers();
    Flick(BubbleOf(1), SlotFor(2).object->WorldPosition());
    Flick(BubbleOf(2), SlotFor(2).object->WorldPosition());
    ASSERT_FALSE(SlotFor(2).PinnedBubble);
    game.Play(1);
    EXPECT_EQ(SlotFor(2).PinnedBubble.Get(), &BubbleOf(2));
    EXPECT_FALSE(BubbleOf(1).PinnedSlot());
}

TEST_F(BalanceVisit, NothingLandsOnceALevelIsOver) {
    StartWithNumbers();
    Flick(BubbleOf(1), SlotFor(2).object->WorldPosition());
    game.Press(OnScreen(*BubbleOf(3).object));
    level->Stop();
    game.Move(OnScreen(*SlotFor(3).object));
    game.Release();
    game.Play(1);
    EXPECT_FALSE(SlotFor(2).PinnedBubble || SlotFor(3).PinnedBubble);
}

TEST_F(BalanceVisit, MistakesAndIdlingBringHelpEvenAfterTheIntroductionWasCutOff) {
    StartWithNumbers(R"({ "StartStage": 1, "EndStage": 1, "TargetAgeCategory": "Age_5_6" })");
    ASSERT_EQ(Said(12), 1);
    shared::Voice::Of(*level).Say("cheering");
    Drag(BubbleOf(1), SlotFor(2));
    Drag(BubbleOf(2), SlotFor(3));
    EXPECT_FALSE(HandShows());
    Drag(BubbleOf(3), SlotFor(1));
    EXPECT_TRUE(HandShows());
    EXPECT_TRUE(game.PlayUntil([&] { return !HandShows(); }, 5));
    EXPECT_TRUE(game.PlayUntil([&] { return HandShows(); }, 25));

    AwaitUnlock();
    game.Tap(At("Question/Question"));
    EXPECT_TRUE(Said(12) == 2 || game.Find<shared::HintLine>());
}

TEST_F(BalanceVisit, ALevelWithTooManyPinsIsPlayedAgain) {
    SetParams(R"({ "stage": 9 })");
    host->Start();
    AwaitLevel();
    for (int pins = 0; pins < 4; ++pins) {
        const Ref<Bubble> bubble = level->AnyUnpinnedBubble();
        const Vector home = bubble->object->WorldPosition();
        Drag(*bubble, *level->FirstEmptySlot());
        bubble->FloatAt(home);
    }
    for (const int stage : {9, 10}) {
        FollowHints();
        AwaitLevel();
        EXPECT_EQ(game.Find<FunnyMathManager>()->GetAnalyticsLevelId(), stage);
    }
}

TEST_F(BalanceVisit, GoesOnFromTheNearestStageIfTheSavedOneDoesNotExist) {
    for (const auto& [saved, begins] : {std::pair{-5, 1}, {999, 73}}) {
        host->SetProgress(Format(R"({{ "TutorialLevelCompleted": true, "CurrentStage": {0} }})", saved));
        host->Start();
        AwaitLevel();
        EXPECT_EQ(game.Find<FunnyMathManager>()->GetAnalyticsLevelId(), begins);
        ComeAgain();
    }
}

TEST_F(BalanceVisit, TheTutorialSaysNoMoreOnceTheChildHasLeft) {
    host->Start();
    ASSERT_TRUE(game.PlayUntil([&] { return Said(1); }));
    PressBack();
    game.Play(10);
    EXPECT_EQ(Said(2), 0);
}
