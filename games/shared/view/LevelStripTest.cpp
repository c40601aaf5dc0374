#include "games/shared/view/LevelStrip.h"
#include "engine/TestScene.h"
#include "games/shared/Shared.h"

using namespace engine;
using namespace shared;

TEST(LevelStrip, LaysOutScrollsAndTellsTapsFromDrags) {
    TestScene game;
    AddSharedComponents(game.components);
    game.screenSize = {1000, 1000};
    const Ref<Object> scene = game.Load(R"({ "uses": "shared", "Camera": { "size": 5 }, "children": [
        { "name": "Slot", "at": [0, 50], "TouchArea": { "radius": 1 } },
        { "LevelStrip": { "rows": 2, "margin": 2, "spacing": [4, 3] }, "name": "Strip", "children": [{ "name": "Content" }] },
        { "name": "Hills", "Parallax": { "follows": "/Strip/Content", "origin": [-5, 0], "wrap": 4 } }] })");
    LevelStrip& strip = *game.Find<LevelStrip>();
    std::vector<Ref<Object>> slots;
    for (int i = 0; i < 9; ++i) slots.push_back(strip.Add(Template<>{scene->At("Slot")}));
    const auto standsAt = [&](int index, Vector at) { return Distance(slots[index]->WorldPosition(), at) < 0.02f; };
    game.Frame();
    EXPECT_TRUE(standsAt(0, {-3, 1.5f}));
    strip.JumpTo(8);
    EXPECT_TRUE(standsAt(8, {3, 1.5f})); // the end holds it back
    strip.GlideTo(5, 0.5f);
    game.Play(1);
    EXPECT_TRUE(standsAt(5, {0, -1.5f}));
    EXPECT_NEAR(scene->At("Hills")->position.x, -2.5f + 4, 0.02f);

    const Task<int> choice = strip.Choose([](int index) { return index != 0 && index != 4; });
    game.Drag({200, 350}, {900, 350});
    game.Play(4);
    game.Tap(*slots[0]);
    game.Play(2);
    EXPECT_TRUE(standsAt(5, {0, -1.5f})) << "a closed slot does not lead back to the one that waits";
    game.Tap(*slots[4]);
    game.Drag({500, 350}, {560, 350});
    game.Play(4);
    EXPECT_FALSE(choice.Done());
    EXPECT_GT(slots[5]->WorldPosition().x, 0.3f);
    game.Tap(*slots[5]);
    EXPECT_EQ(game.Await(choice), 5);
    const Vector locked = slots[5]->WorldPosition();
    game.Drag({500, 900}, {100, 900});
    EXPECT_TRUE(standsAt(5, locked));
}
