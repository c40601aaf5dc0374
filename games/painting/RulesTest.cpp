/*
 * Checks the rules of painting without playing a visit: how a stroke is split into stamps, how
 * painted points add up to a completeness, what a canvas lets through, and which old records lose
 * pictures. The canvas test needs a TestScene because it draws to a texture and reads it back.
 */
#include "engine/TestScene.h"
#include "engine/drawing/Texture.h"
#include "engine/storage/JsonRecord.h"
#include "games/painting/Progress.h"
#include "games/painting/paint/ContourCanvas.h"
#include "games/painting/paint/Stroke.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace painting;

namespace {

constexpr std::uint32_t line = 0xFF0000FF, dash = 0xFF00FF00, region = 0xFFFF0000;

// 100 pixels a unit; the left half can be painted.
Pixels HalfMask() {
    // 200 by 100 pixels match the bounds of 2 by 1 units; the right half stays 0, which means not
    // paintable.
    Pixels mask(200, 100);
    for (int y = 0; y < mask.height; ++y) std::fill_n(mask.Row(y), 100, region);
    return mask;
}
constexpr Box halfMaskBounds{{0, 0}, {2, 1}};

}

TEST(Stroke, SpacesItsStampsEvenlyAndAddsUpSmallSteps) {
    Stroke stroke(1);
    EXPECT_THAT(stroke.To({0, 0}), testing::ElementsAre(Vector{0, 0}));
    EXPECT_THAT(stroke.To({2.5f, 0}), testing::ElementsAre(Vector{0, 0}, Vector{1, 0}, Vector{2, 0}));
    // The step of 0.6 is shorter than the spacing of 1 and gives no stamp, but it is not lost: at
    // 1.2 in all, two places come out.
    EXPECT_THAT(stroke.To({2.5f, 0.6f}), testing::IsEmpty());
    EXPECT_EQ(stroke.To({2.5f, 1.2f}).size(), 2u);
    stroke.End();
    EXPECT_THAT(stroke.To({9, 9}), testing::ElementsAre(Vector{9, 9}));
}

TEST(ContourValidator, WeighsLinesAboveTheInside) {
    Pixels mask(12, 1, region); // three points, at the pixels 0, 4 and 8
    mask.rgba[5] = line;
    mask.rgba[7] = dash;
    ContourValidator validator(mask, {{0, 0}, {0.12f, 0.01f}});
    // The three points weigh 1, 2 and 4, seven in all. The second stamp at 0 adds nothing, as a
    // point counts once.
    for (const auto& [x, sevenths] : {std::pair{0.f, 1.f}, {0.f, 1.f}, {0.04f, 3.f}, {0.08f, 7.f}}) {
        validator.Stamp({x, 0}, 0.03f, false);
        EXPECT_FLOAT_EQ(validator.CompletenessAmount(), sevenths / 7);
    }
}

TEST(ContourCanvas, AStrokeColoursOnlyWhatTheMaskAllowsAndErasingUndoesIt) {
    TestScene game("games/painting/resources");
    const Sprite tip = Sprite::Load(game.scope->resources, "tools/eraser-tip");
    ContourCanvas canvas(HalfMask(), halfMaskBounds);
    const auto read = [&] { return canvas.GetSprite().Source()->ownTexture->Read(); };
    const Pixels untouched = read();
    Stroke stroke(0.02f);
    // Only sets the start, outside the canvas; the next call returns the whole way across.
    stroke.To({-1, 0.3f});
    const std::vector<Vector> places = stroke.To({3, 0.3f});

    canvas.Stamp(places, {tip, 0.21f, Color{1, 0, 0, 1}});
    const Pixels painted = read();
    const Color red = painted.At({99, 30}); // with a crayon's grain
    EXPECT_TRUE(red.r == 1 && red.g < 0.1f && red.b < 0.1f);
    EXPECT_EQ(painted.At({99, 70}), Color{});
    for (int y = 0; y < painted.height; ++y) ASSERT_EQ(std::count(painted.Row(y) + 100, painted.Row(y) + 200, 0u), 100) << y;
    // Points lie 0.04 apart, so there are 25 rows, and the radius of 0.21 around 0.3 reaches ten
    // of them.
    EXPECT_FLOAT_EQ(canvas.CompletenessAmount(), 10.f / 25); // the rows from 0.12 to 0.48

    // A crayon's square reaches 0.21 * 1.414 = 0.297 at its turned corners, so an eraser of 0.3
    // covers it.
    canvas.Stamp(places, {tip, 0.3f, std::nullopt});
    EXPECT_TRUE(read().rgba == untouched.rgba);
    EXPECT_EQ(canvas.CompletenessAmount(), 0);
}

TEST(PaintingProgress, OnlyAnOldLocalRecordLosesTheRedrawnPictures) {
    // Each case holds the record, whether it was kept on the device, and the list and version
    // expected.
    const std::tuple<const char*, bool, const char*, int> cases[] = {
        {"{}", false, "[]", 2},
        {R"({ "CompletedLevels": ["Koala", "Cat"], "Version": 1 })", false, R"(["Koala","Cat"])", 1},
        {R"({ "CompletedLevels": ["Koala", "Cat"] })", true, R"(["Cat"])", 2},
        {R"({ "CompletedLevels": ["Koala"], "Version": 2 })", true, R"(["Koala"])", 2}};
    for (const auto& [text, local, completed, version] : cases) {
        Progress progress = *FromJsonText<Progress>(text);
        progress.Mend();
        if (local) progress.Migrate();
        EXPECT_EQ(ToJsonText(progress.CompletedLevels), completed) << text;
        EXPECT_EQ(progress.Version, version) << text;
    }
}
