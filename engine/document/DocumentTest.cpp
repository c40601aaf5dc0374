/*
 * Loads a small document with a key in a panel and checks which style wins, how changes glide, and
 * that hidden elements can be found but not tapped. Styles are set directly, and a frame or a
 * touch then lets the late update take them over.
 */
#include "engine/document/Document.h"
#include "engine/TestScene.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"

using namespace engine;

namespace {

struct Window : testing::Test {
    TestScene scene;
    Document& document = scene
                             .Load(R"({ "Document": { "sheets": [{
            "key": { "width": 200, "height": 100, "background": "#FFFFFF", "fontSize": 20 },
            "key:pressed": { "fontSize": 25 },
            "large": { "fontSize": 50, "height": 300 } }] },
        "children": [{ "name": "Panel", "Element": {}, "children": [
            { "name": "Ok", "Element": { "class": "key", "text": "OK", "style": { "height": 80 } }, "Button": {} } ] }] })")
                             ->Get<Document>();
    // Looked up in the document, so both must be declared after it.
    Element& panel = document.Named("Panel");
    Element& ok = document.Named("Ok");
};

// Large gives the size 50 over the key's 20, but its height of 300 yields to the element's own 80.
// Pressed, the key's 25 beats even the later class.
TEST_F(Window, OwnStyleBeatsStateBeatsLaterClassBeatsEarlier) {
    const float& fontSize = ok.GetLabel().style.fontSize;
    ok.SetClass("large");
    scene.Frame();
    EXPECT_EQ(fontSize, 50);
    EXPECT_EQ(ok.object->Get<Rect>().Size(), (Vector{200, 80}));
    scene.Press({100, 680});
    EXPECT_EQ(fontSize, 25);
    ok.SetClass("large", false);
    scene.Release();
    EXPECT_EQ(fontSize, 20);
}

TEST_F(Window, ItStartsWhereItIsPutAndGlidesFromThere) {
    panel.style = {.margin = Edges{.left = 1000}, .opacity = 0, .transition = 0.5f, .ease = Ease::Linear};
    const auto left = [&] { return ok.object->Get<Rect>().WorldArea().min.x; };
    scene.Frame();
    EXPECT_NEAR(left(), 1000, 0.1f);
    // Unset, the margin falls back to zero, so it glides from 1000 and is at 500 after half the
    // time.
    panel.style.margin.reset();
    panel.style.opacity = 1;
    scene.Play(0.25f);
    EXPECT_NEAR(left(), 500, 1);
    EXPECT_NEAR(panel.object->Get<CanvasGroup>().alpha, 0.5f, 0.01f);
    scene.Play(0.3f);
    EXPECT_EQ(left(), 0);
    EXPECT_EQ(panel.object->Get<CanvasGroup>().alpha, 1);
}

TEST_F(Window, WhatIsNotDisplayedIsFoundButNotTouched) {
    int clicks = 0;
    panel.style.display = false;
    scene.Frame();
    // Subscribing works while the panel is hidden, and the same subscription counts the later tap.
    document.Named<Button>("Ok").clicked.Subscribe(document, [&] { ++clicks; });
    scene.Tap({100, 680});
    EXPECT_EQ(clicks, 0);
    panel.style.display = true;
    scene.Frame();
    scene.Tap({100, 680});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(document.Find("Cancel"), nullptr);
}

}
