#include "engine/text/Text.h"
#include "engine/TestScene.h"
#include "engine/drawing/Screen.h"

using namespace engine;

TEST(Text, LettersTagsAndOutlineKeepTheirOwnColoursAndFollowChanges) {
    TestScene scene;
    scene.Load(R"({ "children": [
        { "name": "Camera", "Camera": { "background": "#000000" } },
        { "name": "Text", "Text": { "text": "l <color=#00FF00>l</color>", "fontSize": 4, "bold": true, "color": "#FF0000",
                                    "outline": 0.08, "outlineColor": "#0000FF" } } ] })");
    const auto text = scene.Find<Text>();
    const auto colorAt = [&](int index, float right) {
        const TextLayout::Letter& letter = text->Layout().Letters()[index];
        const Vector at = letter.pen + Vector{letter.advance / 2 + right, 1.5f};
        return scene.Get<Screen>().ColorAt(Camera::Main()->WorldToScreen(at));
    };
    EXPECT_EQ(colorAt(0, 0), Color::Hex(0xFF0000));
    EXPECT_EQ(colorAt(2, 0), Color::Hex(0x00FF00));
    EXPECT_EQ(colorAt(2, 0.45f), Color::Hex(0x0000FF));
    EXPECT_EQ(colorAt(2, 1), Color::Hex(0x000000));

    text->text = "     l";
    EXPECT_EQ(colorAt(5, 0), Color::Hex(0xFF0000));
}
