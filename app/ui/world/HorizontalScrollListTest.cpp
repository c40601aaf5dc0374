/*
 * Loads a small scene and drives the strip with fingers as a player would, then checks one corner
 * position from the scene helpers.
 */
#include "app/ui/world/HorizontalScrollList.h"
#include "app/ui/testing/TestUI.h"
#include "app/ui/world/SceneEffects.h"
#include "app/ui/world/Viewport.h"

using namespace app;
using namespace engine;

using World = TestUI;

TEST_F(World, AStripRecyclesItsItemsTellsTapsFromDragsAndSpringsBack) {
    const Ref<Object> scene = game.Load(R"({"uses": "app", "Camera": {}, "children": [{"name": "Item"},
        {"Viewport": {}, "HorizontalScrollList": {"_container": "Slots"}, "children": [{"name": "Slots"}]}]})");
    auto& strip = *game.Find<HorizontalScrollList>();
    // This has to come before Initialize, which measures its distances with Viewport::scale, 0
    // until then.
    game.Find<Viewport>()->AdjustDimensioins(Camera::Main());
    std::string tapped, focused;
    strip.Initialize({.camera = Camera::Main(),
                      .itemCount = 20,
                      .itemTemplate = {scene->At("Item")},
                      .itemDistance = 7,
                      .configureItem = [](Object& item, int index) { item.tag = std::to_string(index); },
                      .onItemTap = [&](Object& item) { tapped += item.tag; },
                      .onItemFocus = [&](Object& item, bool) { focused = item.tag; }});
    for (const auto& [from, to, end] : {std::tuple{1200.f, 100.f, "19"}, {100.f, 1200.f, "0"}}) {
        // Twelve long drags carry the strip past its end, and the seconds after them let it spring
        // back. Any drag taken for a tap would add its tag to what is compared below.
        for (int drag = 0; drag < 12; ++drag) game.Drag({from, 360}, {to, 360});
        game.Play(3);
        EXPECT_EQ(focused, end);
        game.Tap({640, 360});
        EXPECT_EQ(std::exchange(tapped, ""), end);
    }
    // Twenty slots exist, but only those around the view may hold an item.
    EXPECT_LT(
        std::ranges::count_if(game.FindAll<HorizontalScrollListContainer>(), [](const auto& slot) { return bool(slot->Item); }),
        7);
}

TEST_F(World, SomethingInACornerTouchesBothEdges) {
    const Box view = game.Make<Camera>().WorldBounds();
    const Vector at =
        PositioningManager::CalculatePositionInCurrentCameraSize(Positions::Bottom, Sides::Left, {{0, 0}, {2, 4}}, {0, 0.2f});
    // Touching the corner puts the centre of a 2 by 4 box at (1, 2) from it. The offset adds 0.2
    // of half the view's height, here 0.2 * 5 = 1.
    EXPECT_LT(Distance(at, view.min + Vector{1, 3}), 1e-4f);
}
