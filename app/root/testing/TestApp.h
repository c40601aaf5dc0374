// The whole app for a test: no window, a fresh data folder, a devserver of its own. A fault in the log fails the test.
//
//     TestApp app(memory::Games());
//     ASSERT_TRUE(app.StartsToCatalog());
//     app->Tap(*app.Find<Tile>()->object);    // "->" is the engine, with its finger
//     app.Launch();                           // the next start, on the same data
#pragma once
#include "app/data/testing/TestDataFolder.h"
#include "app/root/AppManager.h"
#include "app/root/testing/LocalHosts.h"
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"

namespace app {

class TestApp : public engine::TestLog, public LocalHosts {
public:
    explicit TestApp(std::vector<kit::Game> games = {}) : options{.games = std::move(games)} {}
    ~TestApp() { Quit(); }

    // Ends the run before, if there is one. No frame is played yet.
    AppManager& Launch();
    void Quit();
    // Launches as a family that has been through the funnel, and plays until the catalog is there.
    testing::AssertionResult StartsToCatalog();
    // These two hold from the next launch on.
    static void SkipOnboarding();
    static void SignIn(std::int64_t account);

    // Game time races, except while a worker is busy: then it passes no faster than real time.
    // The failure tells the states of both loops.
    testing::AssertionResult PlayUntil(const std::function<bool()>& condition, float seconds = 120);
    void Play(float seconds) {
        (void)PlayUntil([] { return false; }, seconds);
    }
    bool ShowsCatalog() const;
    testing::AssertionResult ReachesCatalog() {
        return PlayUntil([this] { return ShowsCatalog(); });
    }
    template <class State> testing::AssertionResult Reaches() {
        return PlayUntil([this] { return IsIn<State>(); });
    }
    // A state of either loop.
    template <class State> bool IsIn() const {
        if constexpr (std::same_as<decltype(State::kind), const AppModel::Case>) return services().loop.Model().Is<State>();
        else return services().session.Model().Is<State>();
    }

    engine::Rehearsal& operator*() { return running.value(); }
    engine::Rehearsal* operator->() { return &running.value(); }
    AppManager& root() const { return *manager; }
    Services& services() const { return *manager->services; }
    template <class T> engine::Found<T> Find() const { return running->Root().FindBelow<T>(); }

    TestDataFolder data;
    StartOptions options;

private:
    std::optional<engine::Rehearsal> running;
    engine::Ref<AppManager> manager;
    bool sceneIsLoaded = false;
};

}
