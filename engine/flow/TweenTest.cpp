/*
 * Plays tweens and sequences in a test scene and compares the floats they change with values
 * worked out by hand. Each test gets a new scene with one owner, and a string to which callbacks
 * add words, so that the order of calls can be compared as text. Tests let time pass with Play and
 * look at the targets in between.
 */
#include "engine/TestScene.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace {

struct Tweens : testing::Test {
    std::function<void()> Say(std::string word) {
        return [this, word] { story += word + " "; };
    }
    Tween Linear(float& field, float to, float seconds) { return Animate(object, field, to, seconds, Ease::Linear); }

    std::string story;
    // Declared before `game` and so destroyed after it: endless tweens may still refer to these
    // floats when the scene goes.
    float value = 0, second = 0;
    TestScene game;
    Object& object = game.top->Add("One");
};

}

TEST_F(Tweens, ReadTheStartValueWhenTheyStartAndEndExactly) {
    Animate(object, value, 0.3f, 1).After(1);
    game.Play(0.5f);
    value = 100.3f;
    // Ends the delay and plays half of the tween. The eased share is 1 - 0.5 * 0.5 = 0.75, and
    // 100.3 - 0.75 * 100 = 25.3.
    game.Play(1);
    EXPECT_NEAR(value, 25.3f, 0.01f); // quadratic out
    game.Play(0.5f);
    EXPECT_EQ(value, 0.3f);
}

TEST_F(Tweens, EveryEaseRunsFromStartToEndWithoutJumps) {
    for (const auto& [name, number] : NamesOf(Ease{}).members) {
        const auto ease = Ease(number);
        EXPECT_EQ(Eased(ease, 1), ease == Ease::Shake || ease == Ease::Punch ? 0 : 1) << name;
        for (int i = 0; i < 1000; ++i) ASSERT_NEAR(Eased(ease, float(i) / 1000), Eased(ease, float(i + 1) / 1000), 0.05f) << name;
    }
}

TEST_F(Tweens, EndingsTellTheRightPeople) {
    const struct {
        std::function<void(Tween, Object&)> ending;
        const char* story;
        float value;
        bool finished;
    } cases[] = {
        {[&](Tween, Object&) { game.Play(1); }, "complete kill ", 1, true},
        {[](Tween tween, Object&) { tween.Complete(); }, "complete kill ", 1, true},
        {[](Tween tween, Object&) { tween.Stop(); }, "kill ", 0.5f, false},
        {[](Tween, Object& owner) { owner.StopTweens(); }, "kill ", 0.5f, false},
        {[](Tween, Object& owner) { owner.Destroy(); }, "", 0.5f, false},
    };
    for (const auto& one : cases) {
        story.clear();
        value = 0;
        Object& owner = game.top->Add("Owner");
        const Tween tween = Animate(owner, value, 1, 1, Ease::Linear).OnComplete(Say("complete")).OnKill(Say("kill"));
        const Task<> waited = tween;
        game.Play(0.5f);
        one.ending(tween, owner);
        game.Play(1);
        // The tween has ended by now in every case, so neither call may add a word or move the
        // value.
        tween.Stop();
        tween.Complete();
        EXPECT_EQ(story, one.story);
        EXPECT_NEAR(value, one.value, 1e-4f);
        EXPECT_TRUE(waited.Done());
        EXPECT_EQ(waited.Succeeded(), one.finished);
        EXPECT_EQ(Task<>(tween).Succeeded(), one.finished);
    }
}

TEST_F(Tweens, RoundsPausesAndTimeScale) {
    const Tween tween = Linear(value, 1, 1).PingPong().Times(2);
    Linear(second, 1, 1).Unscaled().After(1.25f);
    // This is 0.25 s into the way back, at 0.75. The stopped clock and the pause hold it there,
    // while the unscaled tween goes on to 1.
    game.Play(1.25f);
    game.scope->GetClock().scale = 0;
    game.Play(1);
    game.scope->GetClock().scale = 1;
    tween.SetPaused(true);
    game.Play(1);
    EXPECT_NEAR(value, 0.75f, 1e-3f);
    EXPECT_EQ(second, 1);
    tween.SetPaused(false);
    game.Play(1);
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(tween.Running());
}

TEST_F(Tweens, SequencesPlayInOrderAndGrowWhileTheyRun) {
    const Sequence sequence(object);
    sequence.Append(Linear(value, 1, 1).OnComplete(Say("first"))).Join(Linear(second, 2, 2)).Interval(1);
    // The interval ends at 3 s, where the call appends a tween from 1 to 3. At 3.5 s that is half
    // done, at 2.
    sequence.Call([&] { sequence.Append(Linear(value, 3, 1)).Call(Say("last")); }).OnComplete(Say("over"));
    game.Play(1.5f);
    EXPECT_EQ(value, 1);
    EXPECT_NEAR(second, 1.5f, 1e-3f);
    game.Play(2);
    EXPECT_NEAR(value, 2, 1e-3f);
    game.Play(0.5f);
    EXPECT_EQ(value, 3);
    EXPECT_EQ(story, "first last over ");
}

TEST_F(Tweens, SequencesRepeatAndRunBackwards) {
    Sequence(object).Append(Linear(value, 1, 1)).Append(Linear(value, 5, 1)).PingPong().Times(2);
    const Tween again = Sequence(object).Interval(1).Append(Linear(second, 1, 1)).Call(Say("round")).Times(forEver);
    // The way back began at 2 s, so half of the second tween is undone: 3, between 1 and 5.
    game.Play(2.5f);
    EXPECT_NEAR(value, 3, 1e-2f);
    EXPECT_EQ(second, 0);
    game.Play(3);
    EXPECT_EQ(value, 0);
    again.Stop();
    game.Play(3);
    EXPECT_NEAR(second, 0.5f, 1e-2f);
    EXPECT_EQ(story, "round round ");
}

TEST_F(Tweens, AnEndlessLoopIsAsSmoothAfterMonthsAsAtFirst) {
    // At 8,640,000 s neighbouring floats are a whole second apart, so a frame's time added to such
    // a sum would be lost. It is an even number of 4 s rounds, so both begin afresh.
    constexpr float days = 100 * 86400;
    Linear(value, 1, 4).PingPong().Times(forEver).StartAt(days);
    Sequence(object).Append(Linear(second, 1, 4)).Times(forEver).StartAt(days);
    for (const auto& [seconds, there, round] : {std::tuple(2.f, 0.5f, 0.5f), {3.f, 0.75f, 0.25f}, {4.f, 0.25f, 0.25f}}) {
        game.Play(seconds);
        EXPECT_NEAR(value, there, 0.01f);
        EXPECT_NEAR(second, round, 0.01f);
    }
}

TEST_F(Tweens, PunchShakeAndJumpComeToRest) {
    object.position = {1, 1};
    Sequence(object).Append(object.Shake({1, 1}, 1)).Join(object.PunchScale({1, 1}, 1)).Append(object.JumpTo({3, 1}, 2, 1));
    game.Play(0.05f);
    EXPECT_GT(object.scale.x, 1.5f);
    EXPECT_NE(object.position, (Vector{1, 1}));
    game.Play(1.45f);
    // Half of the jump: midway from x 1 to 3, at its full height of 2 above y 1.
    EXPECT_LT(Distance(object.position, {2, 3}), 0.01f);
    game.Play(1);
    EXPECT_EQ(object.position, (Vector{3, 1}));
    EXPECT_EQ(object.scale, (Vector{1, 1}));
}

TEST_F(Tweens, StartPartWayAndPunchAsOftenAsAsked) {
    // Starts 0.25 s into the way back; 0.5 s later a quarter of the way is left, or 2.5.
    Linear(value, 10, 1).PingPong().Times(forEver).StartAt(1.25f);
    object.PunchRotation(10, 1, 0.5f);
    game.Play(0.5f);
    EXPECT_NEAR(value, 2.5f, 0.01f);
    EXPECT_FALSE(game.PlayUntil([&] { return object.rotation < 0; }, 1)); // half a swing stays on one side
    EXPECT_EQ(object.rotation, 0);
}

TEST_F(Tweens, FollowAnAuthoredCurve) {
    Curve curve;
    Read(curve, Node{*Json::Parse("[[0, 0], [0.5, 2], [1, 1]]"), Reading{*game.scope}, "curve"});
    float highest = 0;
    // The curve's 2 at half time is not cut to 1, so the value overshoots to 20.
    Linear(value, 10, 1).Along(curve).OnStep([&] { highest = std::max(highest, value); });
    game.Play(1);
    EXPECT_NEAR(highest, 20, 1e-3f);
    EXPECT_EQ(value, 10);
}
