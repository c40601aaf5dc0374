/*
 * Draws a glowing square through a camera and reads single pixels back, so that shot, blur and
 * placing are checked together. Places are given from the centre of the square, whose edge lies
 * one unit away. Settings are changed between two readings, and the second must already show the
 * change.
 */
#include "common/widgets/SpriteGlow.h"
#include "common/widgets/WidgetScene.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"

using namespace common;
using namespace engine;

namespace {

// A blue square, two units wide, that shines white on black.
class Glow : public testing::Test {
protected:
    Glow() { game.screenSize = {200, 100}; }

    Color At(Vector fromSquare) { return game.Get<Screen>().ColorAt(Camera::Main()->WorldToScreen(Vector{4, 1} + fromSquare)); }
    Color Beside() { return At({1.2f, 0}); }

    WidgetScene game;
    // The scene has to stand before the members below it, which look up its components.
    Ref<Object> scene = game.Load(R"({ "children": [
        { "z": -10, "Camera": {} },
        { "at": [4, 1], "scale": 2, "SpriteRenderer": { "sprite": "white", "color": "#0000FF" },
          "common::SpriteGlow": { "show": true, "bloorSize": 0.06 } } ] })");
    Ref<SpriteGlow> glow = game.Find<SpriteGlow>();
    Ref<SpriteRenderer> square = game.Find<SpriteRenderer>();
};

}

TEST_F(Glow, LiesEvenlyRoundTheSpriteAndBehindIt) {
    const float beside = At({1.45f, 0.05f}).r;
    EXPECT_GT(beside, 0.1f);
    EXPECT_LT(beside, 0.6f);
    for (const Vector side : {Vector{-1.45f, 0.05f}, {0.05f, 1.45f}, {0.05f, -1.45f}}) EXPECT_NEAR(At(side).r, beside, 0.1f);
    EXPECT_EQ(At({2.5f, 0}).r, 0);
    EXPECT_EQ(At({}), (Color{0, 0, 1}));

    glow->inheritSpriteColor = true;
    // The white light is multiplied by the sprite's blue, which leaves no red.
    EXPECT_EQ(Beside().r, 0);
    EXPECT_GT(Beside().b, 0.3f);
}

TEST_F(Glow, TakesItsShapeFromTheChosenSpriteAndChannel) {
    // One pixel at half a pixel to the unit is two units wide, and the scale doubles that. The
    // edge is now at 2, and 2.2 lies just outside.
    glow->alternativeSprite = Sprite::FromPixels("green", Pixels(1, 1, Premultiplied({0, 1, 0})), 0.5f);
    EXPECT_GT(At({2.2f, 0}).r, 0.3f);
    // Pure green has alpha but no red, so on this channel nothing shines.
    glow->channelToUse = channelMod::Red;
    EXPECT_EQ(At({2.2f, 0}).r, 0);
}

TEST_F(Glow, GoesAndComesWithEachSwitch) {
    const std::function<void(bool)> switches[] = {[&](bool on) { glow->show = on; }, [&](bool on) { square->shown = on; },
                                                  [&](bool on) { glow->SetEnabled(on); }};
    for (const auto& set : switches)
        for (const bool on : {false, true}) {
            set(on);
            EXPECT_EQ(Beside().r > 0, on);
        }
    // Switching the component off and on must not leave an old child behind.
    EXPECT_EQ(square->object->Children().size(), 1u);
}
