/*
 * Plays loads in a small test scene and checks them by two traces: the events heard, as one string
 * of words in order, and the names of the scenes that are loaded afterwards. Between them they
 * cover direct loads, loads with a task, refusals, restarts, missing scenes and the freeing of
 * pictures. Time moves only through Play and Await, so a test can stop a load halfway and look.
 */
#include "app/scenes/SceneController.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"
#include "engine/drawing/Sprite.h"

using namespace app;
using namespace engine;
using enum GameScene;

namespace {

struct Scenes : testing::Test {
    Scenes() {
        game.App().resources.SearchFirst("app/scenes/test-resources");
        const std::pair<Event<>&, const char*> events[] = {{scenes.LoadingStarted, "started "},
                                                           {scenes.TargetSceneLoaded, "loaded "},
                                                           {scenes.TargetSceneActivated, "activated "},
                                                           {scenes.LoadingFinished, "finished "}};
        for (const auto& event : events) event.first.Subscribe(scenes, [this, word = event.second] { heard += word; });
    }

    std::string Loaded() const {
        std::string names;
        for (const Scope* scope : game.Scopes())
            for (const Object* scene : scope->Scenes()) names += scene->name + " ";
        return names;
    }

    TestScene game;
    common::LogRecorder log;
    // Loading points to a file that does not exist, for the test of failing loads.
    SceneController scenes{{.SceneInfoList = {{Start, "FirstScene"}, {WebGL, "SecondScene"}, {Loading, "Missing"}}}};
    std::string heard;
};

}

TEST_F(Scenes, AGameIsLoadedIntoItsScopeAndReplacesAllElse) {
    // A scene outside the game's scope, which must be gone once the game is loaded.
    game.App().AddScene("FirstScene");
    Scope& scope = game.OpenScope("app/scenes/test-resources");
    EXPECT_TRUE(game.Await(scenes.GoToMiniGame(GameScene::memory, "SecondScene", scope)));
    EXPECT_EQ(heard, "started loaded activated finished ");
    EXPECT_EQ(Loaded(), "SecondScene ");
    EXPECT_EQ(scope.Scenes().size(), 1u);
    EXPECT_EQ(scenes.CurrentScene(), GameScene::memory);
}

TEST_F(Scenes, AWebGameWaitsForAllConditionsAndLetsNoOtherTaskIn) {
    bool idle = false, ready = false;
    scenes.GlobalWaitCondition = [&] { return idle; };
    scenes.GoToWebGlGame(WebGL);
    // The web game's task holds the place, so this load is refused and its callback must never
    // run.
    scenes.LoadStart([] { FAIL(); });
    game.Play(0.5f);
    // Added while the task is already waiting for the global condition. It must still count, so
    // the load stays unfinished after idle turns true.
    scenes.AddWaitCondition([&] { return ready; });
    idle = true;
    game.Play(0.5f);
    EXPECT_EQ(heard, "started loaded ");
    EXPECT_EQ(Loaded(), "SecondScene ");
    EXPECT_EQ(log.Count("can't start SceneLoadTask(Start)"), 1);

    ready = true;
    game.Play(0.1f);
    // There is no "activated " here, as the web game's task does not report that state.
    EXPECT_EQ(heard, "started loaded finished ");
    EXPECT_FALSE(scenes.HasLoadingTask());
}

TEST_F(Scenes, NoLoadOfTheRunBeforeSurvivesARestart) {
    scenes.GoToWebGlGame(WebGL);
    const Task<bool> direct = scenes.GoToMiniGame(GameScene::memory, "SecondScene");
    common::RestartContainer::RestartAll();
    // Drops the words of the two loads begun before the restart, so that only the new run is
    // heard.
    heard.clear();
    scenes.LoadStart([&] { heard += "complete"; });
    game.Play(0.5f);

    EXPECT_FALSE(direct.Answer());
    // "complete" comes last because the callback is called after LoadingFinished was raised.
    EXPECT_EQ(heard, "started activated finished complete");
    EXPECT_EQ(Loaded(), "FirstScene ");
    EXPECT_EQ(scenes.CurrentScene(), Start);
}

TEST_F(Scenes, AMissingSceneIsNeverReportedAsLoaded) {
    EXPECT_FALSE(game.Await(scenes.SimpleLoadSceneAsync(Loading)));
    scenes.GoToWebGlGame(Loading);
    game.Play(0.1f);
    // One "started " from the direct load and one from the task; neither gets any further.
    EXPECT_EQ(heard, "started started ");
    // Only the load with a task logs this line, since it fails by an exception. The direct load
    // just answers false.
    EXPECT_EQ(log.Count("[SceneLoadTaskBase.Run]"), 1);
    EXPECT_EQ(game.TakeFaults().size(), 2u);
}

TEST(SceneTransitionSettings, KnowEveryScene) {
    const TestScene game("app/resources");
    const auto settings = SceneTransitionSettings::Load(*game.scope);
    // The folder in this name can't come from the scene's own name, so it shows that the settings
    // file was read. "Match2" is also what a scene without an entry would get.
    EXPECT_EQ(settings.GetSceneName(GameScene::CindralTileCatalog), "Scenes/CindralTileCatalog");
    EXPECT_EQ(settings.GetSceneName(GameScene::Match2), "Match2");
}

TEST_F(Scenes, PicturesThatNoSceneShowsAnyMoreAreFreed) {
    Resources& resources = game.App().resources;
    const Sprite ball = Sprite::Load(resources, "things/ball");
    // The sprite is a temporary and only a weak pointer is kept, so the test itself does not hold
    // the kite's picture. The ball's sprite stays, and its picture must survive.
    const std::weak_ptr<const Picture> kite = Sprite::Load(resources, "things/kite").Source()->weak_from_this();
    ASSERT_FALSE(kite.expired());
    EXPECT_TRUE(game.Await(scenes.SimpleLoadSceneAsync(Start)));
    // The pictures are dropped a frame after LoadingFinished, so the load alone is not enough.
    game.Play(0.1f);
    EXPECT_TRUE(kite.expired());
    EXPECT_EQ(Sprite::Load(resources, "things/ball"), ball);
    EXPECT_TRUE(Sprite::Load(resources, "things/kite"));
}
