/*
 * Plays whole scene changes in a test scene with the app's resources, and checks the order of
 * states, the scenes left over and the bubble screen. Go sets up and starts a task, and the ready
 * flag stands for its conditions. Further tests cover the mini-game's popping bubbles and their
 * placing.
 */
#include "app/loading/LoadThroughLoadingSceneTask.h"
#include "app/loading/PoppingBubblesManager.h"
#include "app/scenes/SceneController.h"
#include "app/ui/UIComponents.h"
#include "app/ui/popups/StandardScreens.h"
#include "common/CommonComponents.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;
using Variant = LoadThroughLoadingSceneTask::Variant;

namespace {

struct Loading : testing::Test {
    Loading() {
        common::AddCommonComponents(game.components);
        AddUIComponents(game.components);
        AddLoadingComponents(game.components);
        game.App().resources.SearchFirst("app/resources");
        // Kept, so that a load in Single mode does not remove the UI.
        game.App().AddScene("UI/AppUI")->KeepAcrossScenes();
    }

    void Go(Variant variant) {
        const SceneTransitionSettings settings{
            .SceneInfoList = {{GameScene::Loading, "Scenes/Loading"}, {GameScene::Start, "UI/Layer"}},
            .LoadingBubbleScreenName = SceneTransitionSettings::Load(game.App()).LoadingBubbleScreenName};
        states.clear();
        task.emplace(settings, GameScene::Start, variant);
        // Set before Run, so that the very first state is recorded too.
        task->onStateChanged = [this](LoadingState state) { states.push_back(int(state)); };
        // Both kinds of condition read the same flag, so the variant alone decides where the task
        // halts.
        task->AddWaitCondition([this] { return ready; });
        task->AddBundleLoadWaitCondition([this] { return ready; });
        task->Run();
    }

    TestScene game;
    std::optional<LoadThroughLoadingSceneTask> task;
    std::vector<int> states;
    bool ready = false;
};

TEST_F(Loading, EachVariantWaitsAtItsOwnStepAndLeavesOnlyTheTarget) {
    // The number is the last state before the conditions hold. Single has the target held and
    // Waited has not begun to load it, so both stand at 2; Additive has loaded it and stands at 3.
    for (const auto& [variant, reached] : {std::pair{Variant::Single, 2}, {Variant::Additive, 3}, {Variant::Waited, 2}}) {
        ready = false;
        Go(variant);
        game.Play(6);
        EXPECT_EQ(states.back(), reached);
        // At state 3 the loading scene and the target are both there, at state 2 just the loading
        // scene.
        EXPECT_EQ(game.App().Scenes().size(), std::size_t(reached - 1));
        ready = true;
        game.Play(2);
        EXPECT_THAT(states, ElementsAre(0, 1, 2, 3, 4, 5));
        EXPECT_EQ(game.App().Scenes().size(), 1u);
        EXPECT_FALSE(game.Find<LoadingSceneController>() || game.Find<UILoadingBubble>());
    }
}

TEST_F(Loading, LastsItsLeastTimeAndAStopTakesTheBubbleAway) {
    ready = true;
    Go(Variant::Additive);
    // The conditions hold from the start, so it is the mini-game's least time that keeps the state
    // at 2 here.
    game.Play(2.5f);
    task->Stop();
    game.Play(5);
    EXPECT_THAT(states, ElementsAre(0, 1, 2));
    EXPECT_FALSE(game.Find<UILoadingBubble>());
}

TEST_F(Loading, APoppedBubbleIsReplacedAfterASecond) {
    Go(Variant::Single);
    game.Play(1.5f);
    const auto bubbles = game.FindAll<Bubble>();
    const Ref<Bubble> lowest = std::ranges::min(bubbles, {}, [](const Ref<Bubble>& one) { return one->object->position.y; });
    game.Tap(*lowest->object);
    // After 0.8 seconds the popped bubble still exists, and after 1.1 it is gone. The long play
    // that follows lets the number of bubbles recover.
    game.Play(0.8f);
    EXPECT_TRUE(lowest);
    game.Play(0.3f);
    EXPECT_FALSE(lowest);
    game.Play(20);
    EXPECT_EQ(game.FindAll<Bubble>().size(), bubbles.size());
}

TEST(PoppingBubbles, StartInAFreeCell) {
    const Box area{{0, 0}, {2.5f, 1}}, left{{0, 0}, {1.25f, 1}};
    // Two cells of width 1 fit into 2.5. With the left part taken, the free cell spans 1.25 to
    // 2.25, and its middle is 1.75.
    EXPECT_EQ(RandomFreePosition(area, {1, 1}, {left}), (Vector{1.75f, 0.5f}));
    // A full area gives the zero vector, as does one turned inside out.
    EXPECT_EQ(RandomFreePosition(area, {1, 1}, {area}), Vector());
    EXPECT_EQ(RandomFreePosition({{1, 1}, {-1, -1}}, {1, 1}, {}), Vector());
}

}
