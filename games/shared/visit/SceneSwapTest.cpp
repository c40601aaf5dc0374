#include "games/shared/visit/SceneSwap.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

TEST_F(SharedScene, ASwapThatIsStoppedHalfwayLetsTheNextOneIn) {
    scene = game.Load(R"({ "uses": ["shared", "common"], "SceneSwap": { "iris": "Iris" },
                           "children": [{ "name": "Iris", "Iris": {} }] })");
    SceneSwap& scenes = Get<SceneSwap>(".");
    const Task<> stopped = StartRoutine(scenes, scenes.Show<Hand>("Hand"));
    game.Play(0.1f);
    StopRoutine(stopped);
    const Task<Ref<Hand>> next = scenes.Show<Hand>("Hand");
    game.Play(1);
    EXPECT_TRUE(next.Succeeded());
}
