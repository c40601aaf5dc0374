/*
 * Checks where layouts, anchors and canvases put their rectangles. Most layout tests are tables:
 * Check builds a small scene for each case from pieces of JSON, runs a frame so that the layout
 * happens, and compares the children's places, written as text by PlacesIn. The later tests change
 * a scene after it was laid out, by a new width, a destroyed rectangle, a moved object or another
 * screen, and look whether everything follows.
 */
#include "engine/canvas/Layouts.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"

using namespace engine;

namespace {

// "left,top widthxheight" of each child, counted from the upper left of their parent.
std::string PlacesIn(Object& parent) {
    const Box room = parent.Get<Rect>().Area();
    std::vector<std::string> places;
    for (Object* child : parent.Children()) {
        if (!child->Active()) continue;
        // The child's own transform brings its area into the parent's space, where the parent's
        // area is given too.
        const Box box = child->Local()(child->Get<Rect>().Area());
        // Heights count upwards in the scene but downwards in the text, so the top is the distance
        // between the two upper edges.
        places.push_back(Format("{0},{1} {2}x{3}", std::lround(box.min.x - room.min.x), std::lround(room.max.y - box.max.y),
                                std::lround(box.Size().x), std::lround(box.Size().y)));
    }
    return Join(places, " | ");
}

struct Case {
    const char *parent, *children, *places;
};

// The parent is 400 by 200.
void Check(std::initializer_list<Case> cases) {
    for (const Case& one : cases) {
        // Each case has a scene of its own, so none can disturb the next.
        TestScene scene;
        const auto top = scene.Load(std::string(R"({ "Rect": { "size": [400, 200] }, )") + one.parent + R"(, "children": [)" +
                                    one.children + "] }");
        scene.Frame();
        EXPECT_EQ(PlacesIn(*top), one.places) << one.parent << one.children;
    }
}

// For cases without a layout on the parent. Something has to stand there, or two commas would meet
// in the JSON.
constexpr const char* plain = R"("tag": "")";
// The second has its pivot in a corner, to show that a layout places areas and not pivots.
constexpr const char* two = R"({ "Rect": { "size": [100, 50] } }, { "Rect": { "size": [60, 80], "pivot": [0, 1] } })";
constexpr const char* three = R"({ "Rect": {} }, { "Rect": {} }, { "Rect": {} })";

// An offset counts upwards: a height of 50 centred in 200 has its top at 75, and 5 up makes it 70.
// Between spread anchors the size is added to their distance, so -40 on the full width leaves 360.
// Insets go left, bottom, right, top. The last case has no Rect in its file and fills the parent.
TEST(Layouts, Anchors) {
    Check({
        {plain, R"({ "Rect": { "size": [100, 50], "offset": [10, 5] } })", "160,70 100x50"},
        {plain, R"({ "Rect": { "anchor": "BottomRight", "size": 50, "offset": [-10, 10] } })", "340,140 50x50"},
        {plain, R"({ "Rect": { "anchor": "TopEdge", "size": [-40, 30] } })", "20,0 360x30"},
        {plain, R"({ "Rect": { "anchor": "Fill", "pivot": [0, 1], "insets": [1, 2, 3, 4] } })", "1,4 396x194"},
        {plain, R"({ "Rect": { "anchorMin": [0.25, 0], "anchorMax": [0.5, 0.5] } })", "100,100 100x100"},
        {plain, R"({ "Image": {} })", "0,0 400x200"},
    });
}

// In the first row, 10 of padding, 100 of width and a gap of 5 put the second item at 115. In the
// growing row 300 are left for shares of 1 and 2, the inactive child counts for nothing, and the
// one that ignores the layout stays centred at 190, 90. The nested group takes its size from its
// items: 30 + 10 + 40 and twice 5 make 90. In the first grid, two columns with their gap take 310,
// so 45 stay free on either side.
TEST(Layouts, RowsColumnsAndGrids) {
    Check({
        {R"("HorizontalLayout": { "padding": 10, "gap": 5 })", two, "10,75 100x50 | 115,60 60x80"},
        {R"("HorizontalLayout": { "justify": "End", "align": "Stretch" })", two, "240,0 100x200 | 340,0 60x200"},
        {R"("HorizontalLayout": { "justify": "SpaceBetween", "align": "End" })", two, "0,150 100x50 | 340,120 60x80"},
        {R"("VerticalLayout": { "justify": "Centre", "align": "Start", "gap": 10 })", two, "0,30 100x50 | 0,90 60x80"},
        {R"("HorizontalLayout": { "align": "Stretch" })",
         R"({ "Rect": { "size": 100 } }, { "Rect": { "grow": 1 } }, { "Rect": { "size": 9 }, "active": false },
            { "Rect": { "size": 20, "ignoresLayout": true } }, { "Rect": { "grow": 2 } })",
         "0,0 100x200 | 100,0 100x200 | 190,90 20x20 | 200,0 200x200"},
        {plain,
         R"({ "Rect": { "anchor": "TopLeft", "fitsWidth": true, "fitsHeight": true }, "VerticalLayout": { "padding": 5 },
              "children": [{ "HorizontalLayout": { "gap": 10 }, "children": [{ "Rect": { "size": 30 } }, { "Rect": { "size": 40 } }] }] })",
         "0,0 90x50"},
        {R"("GridLayout": { "cell": [150, 50], "gap": 10 })", three, "45,0 150x50 | 205,0 150x50 | 45,60 150x50"},
        {R"("GridLayout": { "cell": 50, "rows": 2, "alignX": "Start" })", three, "0,0 50x50 | 0,50 50x50 | 50,0 50x50"},
        {R"("GridLayout": { "cell": 500 })", R"({ "Rect": {} })", "-50,0 500x500"},
        {R"("GridLayout": {})", "", ""},
    });
}

// Percentages count from the room inside the padding: half of 380 is 190. In the row, the full
// width is capped at 100 and a quarter of 200 sets the height to 50. Absolute elements measure
// from the parent's edges and disregard its padding, so 10% from the right is 40. The one that is
// not displayed is still listed but takes no room: the last starts at 10 and its top setting moves
// it to 13.
TEST(Layouts, TheFlowOfDocuments) {
    Check({
        {R"("Element": { "style": { "padding": 10, "gap": 10 } })",
         R"({ "Element": { "style": { "height": 30, "margin": [20, 0] } } }, { "Element": { "style": { "grow": 1, "width": "50%" } } })",
         "30,10 340x30 | 10,50 190x140"},
        {R"("Element": { "style": { "direction": "Row", "justify": "Centre", "align": "Centre" } })",
         R"({ "Element": { "style": { "width": "100%", "maxWidth": 100, "minHeight": "25%" } } }, { "Rect": { "size": 20 } })",
         "140,75 100x50 | 240,90 20x20"},
        {R"("Element": { "style": { "padding": 10 } })",
         R"({ "Element": { "style": { "absolute": true, "left": 0, "right": 0, "top": 0, "bottom": 0 } } },
            { "Element": { "style": { "absolute": true, "right": "10%", "bottom": 5, "width": 40, "height": 40 } } },
            { "Element": { "style": { "display": false, "height": 70 } } },
            { "Element": { "style": { "height": 20, "width": 20, "alignSelf": "End", "top": 3 } } })",
         "0,0 400x200 | 320,155 40x40 | 10,10 0x70 | 370,13 20x20"},
    });
}

TEST(Layouts, ALabelGrowsDownwardsWhenItWraps) {
    TestScene scene;
    const auto top = scene.Load(R"({ "Rect": { "size": 2000, "fitsHeight": true }, "VerticalLayout": { "align": "Stretch" },
                                     "children": [{ "Label": { "text": "раз два три", "fontSize": 40 } }] })");
    scene.Frame();
    Rect& rect = top->Get<Rect>();
    const float oneLine = rect.Size().y;
    // Now only one word fits on a line, so the height must triple. ArrangeNow does it without
    // another frame, and the width has to be known before the label is asked for its height.
    rect.size.x = 90;
    rect.ArrangeNow();
    EXPECT_NEAR(rect.Size().y, 3 * oneLine, 1);
}

TEST(Layouts, GoOnWhenTheirRectIsDestroyedAndMadeAnew) {
    TestScene scene;
    scene.screenSize = {1280, 720};
    const auto top = scene.Load(R"({ "Canvas": {}, "HorizontalLayout": {}, "children": [{ "Rect": { "size": 100 } }] })");
    scene.Frame();
    // The layout works through the rectangle of its object, so it has to find the new one. The
    // child that comes afterwards shows that it still places items: on 720 of height, 50 centred
    // starts at 335.
    top->Get<Rect>().Destroy(); // a canvas makes itself a new one
    Rect::Of(top->Add("Late")).size = {50, 50};
    scene.Play(0.1f);
    EXPECT_EQ(PlacesIn(*top), "0,310 100x100 | 100,335 50x50");
}

TEST(Rect, MovingItsObjectMovesItAndACopyKeepsItsOffset) {
    TestScene scene;
    const auto top =
        scene.Load(R"({ "children": [{ "name": "Small", "Rect": { "size": 100 } }, { "name": "Wide", "Rect": { "size": 400 },
                                     "children": [{ "name": "Dot", "Rect": { "anchor": "Right" } }] }] })");
    Object& dot = *top->At("Wide/Dot");
    // Moves the object, not the rectangle. The right edge of Wide is at 200, so a position of 150
    // has to turn into an offset of -50.
    dot.MoveTo({150, 0}, 0.2f);
    scene.Play(0.5f);
    EXPECT_EQ(dot.Get<Rect>().offset, (Vector{-50, 0}));
    // The copy keeps that offset and not the position: the right edge of Small is at 50, and 50
    // less leaves 0.
    EXPECT_EQ(top->At("Small")->Add(Template<>{dot}).position, Vector{});
}

// The sizes follow from a canvas of 1280 by 720, turned to 720 by 1280 where it may turn, on a
// screen of 500 by 1000. Fit takes the smaller scale, 500 / 1280, and so gets 2560 of height;
// Cover takes the larger, 1000 / 720, and gets 360 of width.
TEST(Canvas, MeetsTheScreenByItsRule) {
    const struct {
        CanvasMatch match;
        bool turns;
        Vector size;
    } cases[] = {{CanvasMatch::Fit, false, {1280, 2560}},
                 {CanvasMatch::Cover, false, {360, 720}},
                 {CanvasMatch::Height, true, {640, 1280}},
                 {CanvasMatch::Width, true, {720, 1440}}};
    TestScene scene;
    // One canvas serves all cases, so a changed rule must take effect with the next frame.
    Canvas& canvas = scene.Make<Canvas>();
    scene.screenSize = {500, 1000};
    for (const auto& one : cases) {
        canvas.match = one.match;
        canvas.turnsWithScreen = one.turns;
        scene.Frame();
        const Rect& rect = canvas.object->Get<Rect>();
        EXPECT_LT(Distance(rect.Size(), one.size), 0.01f) << NameOf(one.match);
        // Whatever its own size, the canvas ends exactly at the screen's upper right corner.
        EXPECT_LT(Distance(rect.WorldArea().max, scene.screenSize), 0.01f);
    }
}

TEST(Canvas, FollowsItsCamera) {
    TestScene scene;
    Camera& camera = scene.Make<Camera>();
    const auto top = scene.Load(R"({ "Canvas": { "mode": "Camera" } })");
    // The camera moves and changes its size after the canvas was loaded, so a place worked out
    // once at loading would not pass.
    camera.object->position = {7, 1};
    camera.size = 2;
    scene.Frame();
    EXPECT_LT(Distance(top->Get<Rect>().WorldArea().min, camera.WorldBounds().min), 1e-3f);
}

}
