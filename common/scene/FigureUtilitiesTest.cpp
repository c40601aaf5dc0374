#include "common/scene/FigureUtilities.h"
#include "engine/TestScene.h"

using namespace common;
using namespace engine;

TEST(FigureUtilities, ContinuesAfterTheAnimationUnlessTheFigureIsGone) {
    TestScene scene;
    Figure& figure = scene.Make<Figure>();
    figure.SetFile(scene.scope->resources.Load<FigureFile>("figures/gravik"));
    int continued = 0;
    ContinueWith(figure, [&] { continued++; });
    EXPECT_EQ(scene.TakeFaults().size(), 1u);
    EXPECT_EQ(GetAnimationDurationInMilliseconds(figure, "missing"), 0);
    EXPECT_EQ(scene.Logged("not contains animation with name:missing"), 1);

    figure.Play("jump");
    ContinueWith(figure, [&] { continued++; });
    scene.Play(GetAnimationDuration(figure, "jump") - 0.1f);
    EXPECT_EQ(continued, 0);
    ContinueWith(figure, [&] { continued += 10; });
    scene.Play(0.15f);
    figure.object->Destroy();
    scene.Play(5);
    EXPECT_EQ(continued, 1);
}
