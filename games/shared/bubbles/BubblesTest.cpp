/*
 * Plays one bubble scene from the first spawn to the destruction of all bubbles, and then checks a
 * table of chances by plain numbers. In the scene each step builds on the one before: the slot
 * that the first bubble takes is what sends the second to the other, so the steps can't be
 * reordered.
 */
#include "games/shared/bubbles/Bubbles.h"
#include "engine/scene/Components.h"
#include "games/shared/lessons/CasualProbability.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

TEST_F(SharedScene, ABubbleTakesTheNearestFreeSlotAndDriftsOnlyWhileItIsFree) {
    AddBubbleComponents(game.components);
    Load(R"({ "name": "System", "BaseBubbleSystem": { "bubblePrefab": "/Shelf/Bubble", "slotPrefab": "/Shelf/Slot",
                                                      "MoveBounds": [-6, -4, 6, 4], "globalSpawnBounds": [-5, 2, 5, 3] } },
            { "name": "Shelf", "active": false, "children": [
                { "name": "Bubble", "FlowBubble": {}, "FlowObject": {}, "CircleCollider": { "radius": 0.8, "trigger": true } },
                { "name": "Slot", "BaseSlot": {}, "CircleCollider": { "radius": 0.8, "trigger": true, "touchable": false } }] })");
    auto& system = Get<BaseBubbleSystem>("System");
    BaseSlot &left = system.SpawnSlot(), &right = system.SpawnSlot();
    right.object->position = {2, 0};
    // Both boxes are single points. The point (-9, 9) lies outside globalSpawnBounds and is pulled
    // to its corner (-5, 3), while (4, 2) lies inside.
    BaseBubble &first = system.SpawnBubble(Box{{-9, 9}, {-9, 9}}), &second = system.SpawnBubble(Box{{4, 2}, {4, 2}});
    EXPECT_EQ(first.SpawnPosition, (Vector{-5, 3}));
    int wrong = 0;
    system.OnWrongPinEvent.Subscribe(system, [&](BaseBubble&) { ++wrong; });
    const auto drop = [&](BaseBubble& bubble, Vector at) {
        game.Drag(OnScreen(bubble.object->position), OnScreen(at));
        game.Play(2);
    };

    // This is 0.8 from the right slot. The same drop further down ends in the left one, as the
    // right is taken by then.
    drop(first, {1.2f, 0});
    EXPECT_EQ(first.object->position, (Vector{2, 0}));
    // The right slot is 1 away but taken, so this counts as wrong and the bubble is pushed off the
    // pinned one.
    drop(second, {3, 0});
    EXPECT_EQ(std::pair(wrong, system.IsAllSlotsFilled()), std::pair(1, false));
    EXPECT_GT(Distance(second.object->position, first.object->position), 1.4f);
    drop(second, {1.2f, 0});
    EXPECT_EQ(left.PinnedBubble.Get(), &second);
    EXPECT_TRUE(system.IsAllSlotsFilled());

    // A locked bubble stays in its slot when the others are unpinned, but DestroyBubbles empties
    // that slot too.
    second.Lock(true);
    EXPECT_EQ(system.UnpinAllBubbles(false), std::vector{Ref(first)});
    game.Play(3);
    EXPECT_LT(Distance(first.object->position, first.SpawnPosition), 1);
    system.DestroyBubbles();
    EXPECT_FALSE(left.PinnedBubble);
}

TEST(CasualProbability, AddsUpUnusedChancesAndIsSureAtTheLast) {
    CasualProbability none({30, 40, 50}, {false, false}), one({30, 40, 50, 60}, {true, false});
    // Three chances serve transitions 2 to 4, so 1 and 5 give 0.
    for (const auto& [transition, chance] : {std::pair{1, 0}, {2, 30}, {3, 40}, {4, 100}, {5, 0}})
        EXPECT_EQ(none.ComputeProbability(transition), chance);
    for (const auto& [transition, chance] : {std::pair{3, 40}, {4, 50}, {5, 110}})
        EXPECT_EQ(one.ComputeProbability(transition), chance);
}
