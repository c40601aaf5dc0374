/*
 * Draws real scenes and reads pixels back from the screen, to see what Text puts there rather than
 * what it has computed. Points are found by way of the layout's letters and the main camera, so
 * the tests follow the text wherever it is laid out.
 */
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
        // Starts at the middle of the letter, 1.5 above the baseline. The object stands at the
        // origin, so its own units serve as the world's.
        const Vector at = letter.pen + Vector{letter.advance / 2 + right, 1.5f};
        return scene.Get<Screen>().ColorAt(Camera::Main()->WorldToScreen(at));
    };
    // Index 1 is the space, so the tagged letter is 2.
    EXPECT_EQ(colorAt(0, 0), Color::Hex(0xFF0000));
    EXPECT_EQ(colorAt(2, 0), Color::Hex(0x00FF00));
    // Just beside the stem lies the outline, 0.08 * 4 = 0.32 wide; a whole unit away it has ended.
    EXPECT_EQ(colorAt(2, 0.45f), Color::Hex(0x0000FF));
    EXPECT_EQ(colorAt(2, 1), Color::Hex(0x000000));

    // Sets the field and nothing else: the next Layout has to notice by itself.
    text->text = "     l";
    EXPECT_EQ(colorAt(5, 0), Color::Hex(0xFF0000));
}

TEST(Text, AnUnderlineIsSeenAtAnySizeAndPlace) {
    TestScene scene;
    scene.Load(R"({ "children": [
        { "name": "Camera", "Camera": { "background": "#000000" } },
        { "name": "Text", "Text": { "text": "<u>llllllll</u>", "color": "#FFFFFF" } } ] })");
    const auto text = scene.Find<Text>();
    for (const float size : {0.1f, 0.13f, 0.2f})
        for (int place = 0; place < 8; ++place) {
            text->style.fontSize = size;
            // Steps far smaller than a pixel move the line to different places between two rows.
            text->object->position.y = 0.00137f * float(place);
            const TextLayout::Letter& letter = text->Layout().Letters()[4];
            const Vector under = Camera::Main()->WorldToScreen(text->object->position + letter.pen);
            int rows = 0;
            // Goes down from the baseline row by row and counts only pure white, so a row that is
            // covered in part does not pass.
            for (float down = 1; down < size * 60; ++down)
                rows += scene.Get<Screen>().ColorAt({under.x, under.y - down}) == Color::Hex(0xFFFFFF);
            EXPECT_GE(rows, 1) << size << " at " << place;
        }
}
