/*
 * Starts the hints on a small scene and checks that they leave it as it was. Bubble has a group of
 * its own and Slot has none, which covers both ways of undoing a lift. Start gives a Ref that
 * turns empty once the hint is destroyed, and the tests wait for that; `hub` tells whether the
 * input is still locked.
 */
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

namespace {

struct Hints : SharedScene {
    Hints() {
        // Scale 2 and order 3 differ from the usual 1 and 0, so a hint that reset them instead of
        // restoring them would be noticed.
        Load(R"({ "name": "Bubble", "at": [-3, 0], "scale": 2, "Group": { "order": 3 }, "TouchArea": { "radius": 1 },
                  "InteractableObject": {}, "TutorialVisualAnimation": {},
                  "children": [{ "name": "Glow", "SpriteRenderer": { "sprite": "white", "color": "#FFE27A00" },
                                 "TutorialVisualHighlight": {} }] },
                { "name": "Slot", "at": [3, 0] })");
        bubble = At("Bubble");
        slot = At("Slot");
    }
    template <class Command> Ref<TutorialVisualBase> Start(Command command) {
        return TutorialController::Of(*game.scope).StartTutorialHintCommand(command);
    }
    void ExpectAllAsItWas() {
        EXPECT_EQ(std::pair(bubble->Get<Group>().order, bubble->Get<Group>().sortingLayer), std::pair(3, SortingLayer{}));
        EXPECT_EQ(bubble->scale, (Vector{2, 2}));
        // A group on the slot could only be left over from a lift. The slot itself may be gone, as
        // one test destroys it.
        EXPECT_FALSE(slot && slot->Find<Group>());
    }

    InputEventSystem& hub = InputEventSystem::Of(*game.scope);
    Ref<Object> bubble, slot;
};

}

TEST_F(Hints, EachEndsByItselfLeavesAllAsItWasAndOpensNoLockButItsOwn) {
    int actions = 0;
    const auto act = [&] { ++actions; };
    const std::vector<std::function<Ref<TutorialVisualBase>()>> kinds{
        [&] { return Start(HintTapCommand{bubble, act}); },
        [&] { return Start(HintUiTapCommand{{bubble, act}}); },
        [&] { return Start(HintHighlightDarkCommand{bubble}); },
        [&] { return Start(HintDraggingCommand{.from = bubble, .to = slot, .dontLockInput = false}); },
        [&] { return Start(HintSwipeTentaclesCommand{bubble, slot, act}); },
        [&] { return Start(HintTrailCommand{bubble, slot}); },
        [&] { return Start(HintLineCommand{bubble, slot}); },
        [&] { return TutorialController::Of(hub).StartTutorialHintUi(*bubble, false); }};
    for (const bool stopped : {false, true})
        for (const auto& start : kinds) {
            // The test holds a lock of its own throughout: a hint that released too much would
            // open it, and one that released too little would leave the hub locked after the
            // single Unlock below.
            hub.Lock();
            const auto hint = start();
            ASSERT_TRUE(hint);
            game.Play(1);
            // The second call checks that stopping a hint that is already fading changes nothing;
            // the hint may also be gone after the first.
            for (int times = 0; stopped && hint && times < 2; ++times) hint->DestroyHint();
            EXPECT_TRUE(game.PlayUntil([&] { return !hint; }, 5));
            ExpectAllAsItWas();
            EXPECT_TRUE(hub.IsLocked());
            hub.Unlock();
            EXPECT_FALSE(hub.IsLocked());
        }
    // Three kinds carry the action, in two rounds. Stopping takes none away: the plain tap has
    // acted within the first second, and the other two ignore DestroyHint.
    EXPECT_EQ(actions, 6);
}

TEST_F(Hints, ThoseThatLockCannotBeStopped) {
    for (const bool swipes : {false, true}) {
        const auto hint = swipes ? Start(HintSwipeTentaclesCommand{bubble, slot}) : Start(HintUiTapCommand{{bubble}});
        // Comes right after the start, before anything has been performed, and still must not end
        // the hint or open the lock.
        hint->DestroyHint();
        game.Play(1);
        EXPECT_TRUE(hint && hub.IsLocked());
        EXPECT_TRUE(game.PlayUntil([&] { return !hint && !hub.IsLocked(); }, 5));
    }
}

TEST_F(Hints, TwoOnOneObjectLiftItUntilTheLastHasEnded) {
    // The tap ends by itself while the dark hint goes on pulsing, so the object has to stay lifted
    // at order 8 after the first of the two has let go.
    const auto tap = Start(HintTapCommand{bubble}), dark = Start(HintHighlightDarkCommand{bubble, true, true});
    game.Play(9);
    EXPECT_FALSE(tap);
    EXPECT_EQ(bubble->Get<Group>().order, 8);
    dark->DestroyHint();
    // No time is played in between, since this hint hides at once and gives the group back within
    // the call.
    EXPECT_FALSE(dark);
    ExpectAllAsItWas();
}

TEST_F(Hints, ADragEndsWhenOneOfItsEndsIsGone) {
    const auto drag = Start(HintDraggingCommand{.from = bubble, .to = slot, .dontLockInput = false});
    const auto line = Start(NonHiddenHintLineCommand{bubble, slot});
    // Still within the fade-in: the input is locked from the start, not from the performance.
    game.Play(0.2f);
    EXPECT_TRUE(hub.IsLocked());
    slot->Destroy();
    // Long enough for LateUpdate to notice the missing slot and for the fade of 0.35 s.
    game.Play(0.5f);
    EXPECT_FALSE(drag || line || hub.IsLocked());
    ExpectAllAsItWas();
    // With an end already gone, no hint is started at all.
    EXPECT_FALSE(Start(HintDraggingCommand{bubble, slot}));
}

TEST_F(Hints, ThoseInPlaceLastAWhileOrUntilATouch) {
    auto& pulse = bubble->Get<TutorialVisualAnimation>();
    auto& flash = Get<TutorialVisualHighlight>("Bubble/Glow");
    for (const bool useClick : {false, true}) {
        Start(HintAnimationCommand{pulse, useClick});
        Start(HintHighlightCommand{flash, useClick});
        game.Play(1.1f);
        EXPECT_GT(bubble->scale.x, 2.1f);
        game.Play(5);
        // After about six seconds the hints without useClick have ended by themselves, while those
        // with it still run and need the tap below.
        EXPECT_EQ(std::pair(pulse.Active(), flash.Active()), std::pair(useClick, useClick));
        game.Tap(*bubble);
        game.Play(1);
        EXPECT_FALSE(pulse.Active() || flash.Active());
        // The glow must end invisible, with alpha 0 as it was loaded.
        EXPECT_EQ(Get<Drawable>("Bubble/Glow").color.a, 0);
        ExpectAllAsItWas();
    }
}
