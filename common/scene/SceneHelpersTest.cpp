#include "common/scene/Chance.h"
#include "common/scene/Placing.h"
#include "engine/TestScene.h"
#include "engine/drawing/Camera.h"

using namespace common;
using namespace engine;

namespace {
struct Tile : Component {};
}

TEST(Placing, ACloneStandsBesideItsOriginAtRest) {
    TestScene scene;
    Tile& origin = scene.top->Add("Canvas").Add("Panel", {5, 5}).Add("Tile", {1, 2}).Add<Tile>();
    origin.object->scale = {3, 3};
    origin.object->SetActive(false);
    const Ref<Tile> copy = TryClone<Tile>(origin);
    EXPECT_TRUE(copy->object->Active());
    EXPECT_EQ(copy->object->WorldPosition(), (Vector{5, 5}));
    EXPECT_EQ(copy->object->scale, (Vector{1, 1}));
    EXPECT_EQ(GetHierarchy(copy->object), "Canvas|Panel|Tile(Clone)");

    copy->object->Destroy();
    EXPECT_FALSE(TryClone(copy));
    EXPECT_EQ(scene.Logged("[Extensions.Clone] "), 1);
}

TEST(Placing, TheEdgeAndWhatIsBehindAreNotInView) {
    TestScene scene;
    Camera& camera = scene.Make<Camera>();
    camera.object->z = -10;
    Object& target = scene.top->Add("Target", {0, camera.size - 0.1f});
    EXPECT_TRUE(InView(camera, target));
    EXPECT_FALSE(InView(nullptr, target));
    target.z = -11;
    EXPECT_FALSE(InView(camera, target));
    EXPECT_FALSE(InView(camera, scene.top->Add("On the edge", {0, camera.size})));
}

TEST(Chance, ZeroPercentIsRareAndDiscsFillEvenly) {
    constexpr int draws = 20'000;
    int zero = 0, negative = 0, certain = 0, inDisc = 0, inInnerHalf = 0;
    for (int draw = 0; draw < draws; draw++) {
        zero += QuorvaneRandom::CalcProbability(0);
        negative += QuorvaneRandom::CalcProbability(-1);
        certain += QuorvaneRandom::CalcProbability(99);
        const float distance = Distance(GetRandomPositionAround({3, 4}, 2), {3, 4});
        inDisc += distance < 2.001f;
        inInnerHalf += distance < 1;
    }
    EXPECT_NEAR(zero, draws / 100, 70);
    EXPECT_EQ(negative, 0);
    EXPECT_EQ(certain, draws);
    EXPECT_EQ(inDisc, draws);
    EXPECT_NEAR(inInnerHalf, draws / 4, 400);
}
