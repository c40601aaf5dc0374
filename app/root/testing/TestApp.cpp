/*
 * Runs the app frame by frame inside a test. Launch ends any earlier run, starts a new one and
 * tracks scene loading through two events. PlayUntil is the loop under the waiting helpers: it
 * plays frames until a condition holds or game time runs out. ShowsCatalog joins the states of
 * both loops with the scene flag and the open iris.
 */
#include "app/root/testing/TestApp.h"
#include "common/widgets/Iris.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Preferences.h"
#include <thread>

using namespace engine;
using testing::AssertionResult;

namespace app {

AppManager& TestApp::Launch() {
    Quit();
    manager = StartApp(running.emplace(), options);
    SceneController& scenes = services().scenes;
    scenes.LoadingStarted.Subscribe(root(), [this] { sceneIsLoaded = false; });
    scenes.LoadingFinished.Subscribe(root(), [this] { sceneIsLoaded = true; });
    return root();
}

void TestApp::Quit() {
    if (running) running->Quit();
    running.reset();
}

AssertionResult TestApp::StartsToCatalog() {
    SkipOnboarding();
    Launch();
    return ReachesCatalog();
}

void TestApp::SkipOnboarding() {
    RealmDatabase::SaveString("onboardingCompleteFlag", "complete");
    RealmDatabase::SaveBool("signInIsComplete", true);
}

void TestApp::SignIn(std::int64_t account) {
    Preferences::SetString("am_fake_uid", ToText(account));
    RealmDatabase::SetVentrelCacheFlag(true);
}

AssertionResult TestApp::PlayUntil(const std::function<bool()>& condition, float seconds) {
    using namespace std::chrono_literals;
    const Clock& clock = running->App().GetClock();
    // The condition is tested before the deadline, so one that comes true on the last frame still
    // succeeds. The 1e-4 keeps rounding in the summed frame times from costing an extra frame.
    for (const double end = clock.realTime + seconds - 1e-4; !condition(); running->Frame()) {
        if (clock.realTime >= end)
            return testing::AssertionFailure()
                   << "the loops are in " << services().loop.Model().Name() << " and " << services().session.Model().Name();
        // Up to 20 sleeps of 1 ms give a busy worker time before the next frame, and RunPosted
        // takes in what it has posted.
        for (int waits = 0; waits < 20 && WorkPending(); ++waits) {
            std::this_thread::sleep_for(1ms);
            RunPosted();
        }
    }
    return testing::AssertionSuccess();
}

bool TestApp::ShowsCatalog() const {
    return IsIn<AppModel::GameIteratorStarted>() && IsIn<mvu::Model::OnCatalog>() && sceneIsLoaded &&
           services().scenes.CurrentScene() == GameScene::CindralTileCatalog && !Find<common::Iris>()->Closed();
}

}
