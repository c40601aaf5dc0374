/*
 * Drives the canvas controls through a whole test scene: a test loads a control from JSON, sends
 * it taps, drags or keys, and then checks its fields, what its events told, or the colour of the
 * screen. The fixture's Make builds a canvas with a group and one control, and runs a frame so
 * that everything has its place before a touch arrives. Input is handed to the scene first and
 * taken up by the frame that follows. The two tests at the end do without the fixture and read
 * brightness from a captured picture.
 */
#include "engine/TestScene.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/canvas/Toggle.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace {

// Stands on the canvas object above the button, whose "calls" setting reaches the operation by
// name.
struct Bell : Component {
    void Settings(SettingList& list) override {
        list.Operation("Ring", [this] { ++rings; });
    }
    int rings = 0;
};

// Each control is 400 by 80, in the screen's middle.
struct Controls : testing::Test {
    // The components are a piece of JSON, put into the child as it stands, and must include a T,
    // since the search result is used without a check. A second call loads another canvas beside
    // the first and points top at the new one.
    template <class T> T& Make(const std::string& components) {
        top = scene.Load(R"({ "Canvas": {}, "CanvasGroup": {}, "children": [{ "Rect": { "size": [400, 80] }, )" + components +
                         "}] }");
        scene.Frame();
        return *top->FindBelow<T>();
    }
    // Keys go in ahead of the text, and a single frame takes both, so a call can move the caret or
    // select and then type at that place.
    void Type(const char* text, std::initializer_list<Key> keysFirst = {}) {
        for (Key key : keysFirst) scene.Get<Input>().PressKey(key);
        scene.Get<Input>().Type(text);
        scene.Frame();
    }

    TestScene scene;
    Ref<Object> top;
    // A control so covers 440 to 840 across and 320 to 400 upwards, which the positions in the
    // tests below build on.
    const Vector middle{640, 360};
};

TEST_F(Controls, AButtonCallsItsOperationUnlessSomethingForbidsIt) {
    Button& button = Make<Button>(R"("Panel": {}, "Button": { "calls": "Ring" })");
    const Bell& bell = top->Add<Bell>();
    scene.Tap(middle);
    EXPECT_EQ(bell.rings, 1);
    CanvasGroup& group = top->Get<CanvasGroup>();
    // Each flag is put back after its tap, so that every one of them has to stop the button alone.
    for (bool* allowed : {&button.interactable, &group.interactable, &group.blocksTouches}) {
        *allowed = false;
        scene.Tap(middle);
        *allowed = true;
    }
    top->Get<Canvas>().SetEnabled(false);
    scene.Tap(middle);
    // One count answers for four taps: those under the three flags and the one on the disabled
    // canvas.
    EXPECT_EQ(bell.rings, 1);
    top->Get<Canvas>().SetEnabled(true);
    scene.Tap(middle);
    EXPECT_EQ(bell.rings, 2);
}

// The press enlarges the button and the click punches the same scale. If the punch took the
// enlarged scale for the resting one, the button would stay too large; a second is ample for a
// punch of 0.3.
TEST_F(Controls, AButtonThatSwingsWhenClickedEndsAtItsOwnSize) {
    Button& button = Make<Button>(R"("Button": {})");
    button.clicked.Subscribe(button, [&] { button.object->PunchScale({0.3f, 0.3f}, 0.3f); });
    scene.Press(middle);
    EXPECT_GT(button.object->scale.x, 1);
    scene.Release();
    scene.Play(1);
    EXPECT_EQ(button.object->scale, (Vector{1, 1}));
}

// The pressed tint is normally lifted in LateUpdate, which a button that is switched off cannot
// count on. Disabled has to lift it, or the dark colour would stay.
TEST_F(Controls, AButtonThatItsClickSwitchesOffDoesNotStayDark) {
    Button& button = Make<Button>(R"("Panel": {}, "Button": {})");
    button.clicked.Subscribe(button, [&] { button.SetEnabled(false); });
    const Color resting = scene.Get<Screen>().ColorAt(middle);
    scene.Press(middle);
    EXPECT_NE(scene.Get<Screen>().ColorAt(middle), resting);
    scene.Release();
    EXPECT_EQ(scene.Get<Screen>().ColorAt(middle), resting);
}

TEST_F(Controls, ASliderFollowsTheFingerInWholeSteps) {
    Slider& slider = Make<Slider>(R"("Slider": { "max": 4, "wholeNumbers": true })");
    std::vector<float> told;
    slider.changed.Subscribe(slider, [&](float value) { told.push_back(value); });
    // The press at the middle of 0 to 4 gives 2. The drag then passes 3 and ends at 1140, far
    // beyond the right edge at 840, where the value stops at 4; the 200 upwards change nothing.
    scene.Drag(middle, middle + Vector{500, 200});
    EXPECT_EQ(told, (std::vector<float>{2, 3, 4}));
}

TEST_F(Controls, ACopyOfAToggleHasItsOwnParts) {
    Toggle& first = Make<Toggle>(R"("Toggle": {})");
    // The copy stands 200 higher, so that the tap meets it alone.
    Toggle& copy = top->Add(Template<Toggle>{first}, Vector{0, 200});
    scene.Tap(*copy.object);
    scene.Play(0.5f);
    EXPECT_TRUE(copy.on && !first.on);
    // Two children would mean that the copy had made parts again beside those it was copied with.
    // The knobs' places then show that it moves its own and not the first one's.
    EXPECT_EQ(copy.object->Children().size(), 1u);
    EXPECT_GT(copy.object->At("Track/Knob")->position.x, first.object->At("Track/Knob")->position.x);
}

TEST_F(Controls, ATextFieldEditsCharactersNotBytes) {
    TextField& field = Make<TextField>(R"("TextField": { "limit": 5, "placeholder": "Имя" })");
    // Nobody has tapped the field yet, so it takes no text and goes on showing its placeholder.
    Type("no");
    EXPECT_EQ(field.label->text, "Имя");
    scene.Tap(middle);
    Type("Мaша");
    // Two steps left from the end of four letters put the caret behind the second, which Backspace
    // removes. These letters have two bytes each in UTF-8, so steps by bytes would tear them.
    Type("и", {Key::Left, Key::Left, Key::Backspace});
    EXPECT_EQ(field.text, "Миша");
    // Backspace and Left at the start and Delete at the end find nothing to do. Of the two signs
    // only the first fits, as the limit is 5 characters.
    Type("!?", {Key::Home, Key::Backspace, Key::Left, Key::End, Key::Delete});
    EXPECT_EQ(field.label->text, "Миша!");
    // At 450, just inside the left edge, the tap puts the caret before the first letter.
    scene.Tap(middle - Vector{190, 0});
    EXPECT_EQ(field.Caret(), 0);
    scene.Tap({10, 10});
    // The tap outside has ended the editing. Otherwise Delete would take the first letter, since
    // the caret stands at 0.
    Type("", {Key::Delete});
    EXPECT_EQ(field.text, "Миша!");
}

TEST_F(Controls, ATextFieldThatIsSelectedIsReplacedByWhatItTakes) {
    TextField& field = Make<TextField>(R"("TextField": { "digitsOnly": true })");
    field.SetEditing(true);
    Type("123");
    const Object& caret = *field.label->object->At("Caret");
    const float narrow = caret.Get<Rect>().size.x;
    // A refused letter must leave the selection alone: the text stays, and the caret object, which
    // widens to mark what is selected, still spans it. So the 45 typed next replaces all of 123.
    Type("x", {Key::SelectAll});
    EXPECT_EQ(field.text, "123");
    EXPECT_GT(caret.Get<Rect>().size.x, narrow + 30);
    Type("45");
    EXPECT_EQ(field.text, "45");
    // Left drops the selection and goes one step back from the end, so the 6 lands between 4 and
    // 5.
    Type("6", {Key::SelectAll, Key::Left});
    EXPECT_EQ(field.text, "465");
    Type("", {Key::SelectAll, Key::Delete});
    EXPECT_EQ(field.text, "");
}

TEST_F(Controls, ATextFieldBehindAPanelHearsNothing) {
    TextField& field = Make<TextField>(R"("TextField": {})");
    field.SetEditing(true);
    Type("1");
    // The panel fills a canvas of higher order and so covers the field. What is typed meanwhile is
    // dropped and not kept for later, yet the field goes on editing and takes the 3 as soon as the
    // panel is gone.
    const Ref<Object> panel = scene.Load(R"({ "Canvas": { "order": 1 }, "children": [{ "Panel": {} }] })");
    Type("2", {Key::Backspace});
    EXPECT_EQ(field.text, "1");
    panel->Destroy();
    Type("3");
    EXPECT_EQ(field.text, "13");
}

TEST_F(Controls, TheKeyThatHandsTheKeyboardOnDoesNotReachTheNextField) {
    TextField& first = Make<TextField>(R"("TextField": {})");
    TextField& second = Make<TextField>(R"("TextField": {})");
    first.changed.Subscribe(first, [&](const std::string&) { second.SetEditing(true); });
    first.submitted.Subscribe(first, [&](const std::string&) { second.SetEditing(true); });
    first.SetEditing(true);
    Type("1");
    Type("2");
    first.SetEditing(true);
    // Both arrive in one frame: Enter is used up by the first field, whose submitted event hands
    // the keyboard on, and the 3 behind it already belongs to the second.
    Type("3", {Key::Enter});
    EXPECT_EQ(first.text, "1");
    EXPECT_EQ(second.text, "23");
}

TEST_F(Controls, ATextFieldKeepsItsCaretInSight) {
    TextField& field = Make<TextField>(R"("TextField": {})");
    field.SetEditing(true);
    Type("a very long line that is much wider than its box");
    const Object& caret = *field.label->object->At("Caret");
    // The text slides so that the caret stays about 20 inside the box, whose edges are at 840 and
    // 440.
    EXPECT_NEAR(caret.WorldPosition().x, 820, 10);
    Type("", {Key::Home});
    EXPECT_NEAR(caret.WorldPosition().x, 460, 10);
}

TEST_F(Controls, ATextFieldThatWrapsSlidesUpToItsLastLineAndBack) {
    TextField& field = Make<TextField>(R"("TextField": { "wraps": true })");
    field.SetEditing(true);
    Type("a very long line that is much wider than its box, and goes on");
    const Object& caret = *field.label->object->At("Caret");
    // A single line would pass both checks of the caret's height without any sliding.
    EXPECT_GT(field.label->Layout().Lines().size(), 2u);
    EXPECT_NEAR(caret.WorldPosition().y, middle.y, 12);
    Type("", {Key::Home});
    EXPECT_NEAR(caret.WorldPosition().y, middle.y, 12);
}

TEST_F(Controls, ADropDownOpensAtItsChoiceAndClosesByAnyTap) {
    DropDown& list = Make<DropDown>(R"("DropDown": { "options": ["a", "b", "c", "d", "e", "f", "g", "h"], "index": 6 })");
    scene.Tap(middle);
    // With 8 options, 5 rows in sight and index 6, the list opens scrolled to its end, so the last
    // row can be tapped at once.
    scene.Tap(*list.List()->At("Sheet/View/Rows/h"));
    EXPECT_EQ(list.label->text, "h");
    EXPECT_FALSE(list.List());
    scene.Tap(middle);
    EXPECT_TRUE(list.List());
    scene.Tap({10, 10});
    EXPECT_FALSE(list.List());
    EXPECT_EQ(list.index, 7);
}

TEST_F(Controls, ALinkTellsItsId) {
    Label& label = Make<Label>(R"("Label": { "text": "<link=terms>terms</link> and more", "align": "Left" })");
    std::vector<std::string> told;
    label.linkClicked.Subscribe(label, [&](const std::string& id) { told.push_back(id); });
    // The text starts at the left edge, 440, so 470 lies on the link and 620 beyond it.
    scene.Tap(middle - Vector{170, 0});
    scene.Tap(middle - Vector{20, 0});
    EXPECT_EQ(told, std::vector<std::string>{"terms"});
}

TEST(Graphics, FillsAndPanelsCoverWhatTheyShould) {
    TestScene scene;
    scene.Make<Camera>();
    scene.Load(R"({ "Canvas": {}, "children": [
        { "Rect": { "size": 200, "offset": [-400, 0] }, "Image": { "fill": "Horizontal", "fillAmount": 0.25 } },
        { "Rect": { "size": 200 }, "Image": { "fill": "Ring", "fillAmount": 0.375 } },
        { "Rect": { "size": 200, "offset": [400, 0] }, "Panel": { "radius": 60, "border": 10, "borderColor": "#808080", "fill": "#FFFFFF" } } ] })");
    const Pixels seen = scene.Get<Screen>().Capture();
    // Places count from the screen's centre, upwards. A quarter of the left image ends at -450,
    // between the first two spots. The ring covers 135 degrees clockwise from the top: (80, -60)
    // lies at about 127 and is lit, (60, -80) at about 143 and is not. In the panel, 495 is within
    // the grey border, and (495, 95) is outside the rounded corner.
    const std::pair<Vector, float> spots[] = {{{-460, 0}, 1}, {{-440, 0}, 0}, {{90, 90}, 1},    {{80, -60}, 1}, {{60, -80}, 0},
                                              {{-20, 80}, 0}, {{400, 0}, 1},  {{495, 0}, 0.5f}, {{495, 95}, 0}};
    for (const auto& [at, brightness] : spots)
        EXPECT_NEAR(seen.At(at + Vector{640, 360}).r, brightness, 0.05f) << at.x << " " << at.y;
}

TEST(Graphics, AWidePanelIsWholeBetweenItsCorners) {
    TestScene scene;
    scene.Make<Camera>();
    scene.Load(R"({ "Canvas": {}, "children": [
        { "Rect": { "size": [1100, 400] }, "Panel": { "radius": 60, "border": 10, "borderColor": "#808080", "fill": "#FFFFFF" } } ] })");
    const Pixels seen = scene.Get<Screen>().Capture();
    // The panel reaches 200 up and down, and its border takes the last 10 of that: 165 is fill,
    // 195 is border.
    for (const float side : {-1, 1}) {
        EXPECT_NEAR(seen.At({640, 360 + side * 165}).r, 1, 0.05f);
        EXPECT_NEAR(seen.At({640, 360 + side * 195}).r, 0.5f, 0.05f);
    }
}

}
