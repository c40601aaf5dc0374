#include "engine/TestScene.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"

using namespace engine;

namespace {

constexpr Color red{1, 0, 0}, blue{0, 0, 1}, black{0, 0, 0};

MATCHER_P(Looks, wanted, "") {
    *result_listener << "is " << arg.r << " " << arg.g << " " << arg.b << " " << arg.a;
    return std::max({std::abs(arg.r - wanted.r), std::abs(arg.g - wanted.g), std::abs(arg.b - wanted.b),
                     std::abs(arg.a - wanted.a)}) < 0.03f;
}

// A screen of 200 by 100 pixels that shows the world from -10,-5 to 10,5.
struct Drawing : testing::Test, TestScene {
    Drawing() { screenSize = {200, 100}; }
    void Show(const std::string& children) { scene = Load(R"({ "children": [)" + children + "]}"); }
    Color At(Vector world) { return screen.ColorAt(camera.WorldToScreen(world)); }

    Screen& screen = Get<Screen>();
    Camera& camera = Make<Camera>();
    Ref<Object> scene;
};

TEST_F(Drawing, SpritesStandWhereTheirObjectsAreAndTheRightWayUp) {
    const auto flag =
        Sprite::FromBytes("flag", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 200" data-pivot="0 200">
        <rect width="400" height="200" fill="#00f"/><rect width="200" height="100" fill="#f00"/></svg>)");
    auto& renderer = Make<SpriteRenderer>();
    renderer.sprite = *flag;
    renderer.object->position = {1, 1};
    EXPECT_EQ(renderer.WorldBounds(), (Box{{1, 1}, {5, 3}}));
    EXPECT_THAT(At({2, 2.5f}), Looks(red));
    EXPECT_THAT(At({2, 1.5f}), Looks(blue));
    EXPECT_THAT(At({0.5f, 2.5f}), Looks(black));
    renderer.flipX = true;
    EXPECT_EQ(renderer.WorldBounds(), (Box{{-3, 1}, {1, 3}}));
    EXPECT_THAT(At({0, 2.5f}), Looks(red));
    EXPECT_THAT(At({-2, 2.5f}), Looks(blue));
}

}
