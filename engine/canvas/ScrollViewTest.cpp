/*
 * Plays touches and wheel turns into a loaded scene and checks where two nested scroll views end
 * up. The page has 1400 units of content in 400, a range of 1000; the strip has 900 in 400, a
 * range of 500. So 100 units are 0.1 of the page but 0.2 of the strip. The page starts at 1, as
 * its content hangs from the top.
 */
#include "engine/canvas/ScrollView.h"
#include "engine/TestScene.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Camera.h"
#include "engine/touch/Input.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace {

// A page that scrolls upright, 400 square in the screen's middle, with a strip at its top that scrolls sideways.
struct Scrolling : testing::Test {
    TestScene scene;
    Ref<Object> top = scene.Load(R"({ "Canvas": {}, "children": [
        { "name": "Page", "Rect": { "size": 400 }, "ScrollView": {}, "children": [
            { "name": "Content", "Rect": { "anchor": "TopEdge", "size": [0, 1400] }, "children": [
                { "name": "Strip", "Rect": { "anchor": "TopEdge", "size": [0, 300] },
                  "ScrollView": { "horizontal": true, "vertical": false }, "children": [
                    { "name": "Row", "Rect": { "anchor": "LeftEdge", "size": [900, 0] }, "Panel": {}, "Button": { "pressedScale": 1 } }
                ] } ] } ] } ] })");
    ScrollView& page = top->At("Page")->Get<ScrollView>();
    ScrollView& strip = top->At("Page/Content/Strip")->Get<ScrollView>();
    const Vector middle{640, 360};
};

TEST_F(Scrolling, EachViewTakesItsOwnDirectionAndNeitherClicks) {
    int clicks = 0;
    strip.content->object->Get<Button>().clicked.Subscribe(page, [&] { ++clicks; });
    // Without this the views would glide on after the release and miss the exact shares.
    page.inertia = strip.inertia = false;
    scene.Drag(middle, middle + Vector{-120, 30}, 0.1f);
    // The finger goes 120 units, but only 100 count: the first 20 pass before the drag begins.
    EXPECT_NEAR(strip.Position().x, 0.2f, 1e-3f);
    EXPECT_NEAR(page.Position().y, 1, 1e-3f);
    scene.Drag(middle, middle + Vector{-30, 120}, 0.1f);
    EXPECT_NEAR(strip.Position().x, 0.2f, 1e-3f);
    EXPECT_NEAR(page.Position().y, 0.9f, 1e-3f);
    EXPECT_EQ(clicks, 0);
    // The page has moved up by 100 and the strip with it, so this point lies well inside the
    // strip. The next one is over the row too, but beyond the page's right edge.
    scene.Tap(middle + Vector{0, 100});
    scene.Tap(middle + Vector{300, 100}); // clipped
    EXPECT_EQ(clicks, 1);
}

TEST_F(Scrolling, AViewThatIsHiddenInADragComesBackAtRest) {
    scene.Press(middle);
    for (const float up : {40.f, 80.f, 120.f}) scene.Move(middle + Vector{0, up});
    const Vector position = page.Position();
    top->SetActive(false);
    scene.Release();
    top->SetActive(true);
    scene.Play(0.5f);
    EXPECT_EQ(page.Position(), position);
    // A drag left over from before would make DragBegins refuse this one.
    scene.Drag(middle, middle + Vector{0, 120}, 0.1f);
    EXPECT_LT(page.Position().y, position.y);
}

TEST_F(Scrolling, AFlingGlidesOnUntilAFingerStopsIt) {
    scene.Drag(middle, middle + Vector{0, 120}, 0.1f);
    scene.Play(0.2f);
    scene.Press(middle);
    const float caught = page.Position().y;
    // The drag alone would end at 0.9, so anything below 0.8 comes from gliding.
    EXPECT_LT(caught, 0.8f);
    scene.Play(0.5f);
    EXPECT_EQ(page.Position().y, caught);
}

TEST_F(Scrolling, Ends) {
    // Each drag pulls 100 units past the top. Elastic lets about 48 of them through, 0.048 of the
    // range. Unrestricted comes last because it leaves the page at 1.1, and the page is not reset
    // between cases.
    const struct {
        ScrollMovement movement;
        float pulled, later;
    } cases[] = {
        {ScrollMovement::Elastic, 1.048f, 1}, {ScrollMovement::Clamped, 1, 1}, {ScrollMovement::Unrestricted, 1.1f, 1.1f}};
    for (const auto& one : cases) {
        page.movement = one.movement;
        page.inertia = false;
        scene.Drag(middle, middle - Vector{0, 120}, 0.1f);
        EXPECT_NEAR(page.Position().y, one.pulled, 0.01f) << NameOf(one.movement);
        scene.Play(1);
        EXPECT_NEAR(page.Position().y, one.later, 1e-3f) << NameOf(one.movement);
    }
}

TEST_F(Scrolling, ThePositionIsSetBeyondTheEndsAndToldOnce) {
    std::vector<float> told;
    // Lets the first update raise its event before anybody listens.
    scene.Frame();
    strip.scrolled.Subscribe(strip, [&](Vector position) { told.push_back(position.x); });
    // The other movements would bring the content back from beyond its end.
    strip.movement = ScrollMovement::Unrestricted;
    strip.SetPosition(Axis::X, -0.25f);
    EXPECT_EQ(strip.content->offset.x, 125);
    scene.Play(0.2f);
    EXPECT_EQ(told, std::vector{-0.25f});
}

TEST_F(Scrolling, TheWheelStopsAtTheEnd) {
    // Below the strip, which would take an upright wheel for its own direction. Fifty notches of
    // 90 units are 4500, far more than the range.
    scene.Get<Input>().TurnWheel(middle - Vector{0, 150}, {0, -50});
    scene.Frame();
    EXPECT_NEAR(page.Position().y, 0, 1e-4f);
}

TEST(ScrollView, InTheWorldItCarriesTouchAreasAndIsDraggedByThem) {
    TestScene scene;
    scene.Make<Camera>();
    const auto top =
        scene.Load(R"({ "Canvas": { "mode": "Camera" }, "ScrollView": { "horizontal": true, "inertia": false }, "children": [
        { "name": "Strip", "Rect": { "anchor": "LeftEdge", "size": [3000, 0] }, "children": [
            { "name": "Ball", "at": [900, 0], "scale": 100, "TouchArea": { "radius": 1 }, "Button": {} } ] } ] })");
    scene.Drag({900, 360}, {540, 360}, 0.1f);
    // Of the 360 pixels the first 60 pass before the drag begins, so the ball goes from 900 to
    // 600.
    EXPECT_NEAR(scene.Get<TouchRouter>().ScreenPointOf(*top->At("Strip/Ball")).x, 600, 1);
}

}
