// Whole starts against servers that do whatever servers do. What each address does is drawn by chance.
//
//     TRIALS=200 build/plain/bin/root-tests --gtest_filter='HostileServers.*'     for more than the few of every test run
//     TRIALS=1 TRIAL=17 …                                                          one of them again
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/root/testing/TestApp.h"
#include "engine/base/Strings.h"
#include <random>

using namespace app;
using namespace engine;
using devserver::Trouble;

namespace {

// The families' number in these tests; a save for it is looked up at the back end under the same
// number.
constexpr std::int64_t parent = 7;
constexpr float mostSeconds = 10; // of the app's time

// Every text but "right" goes through Trouble::Parse in TurnHostile, and the result is
// dereferenced at once, so a new entry must be one that Parse accepts.
constexpr const char* manners[] = {"right", "never", "stall",      "drip",       "endless",    "wrong",
                                   "empty", "login", "status:401", "status:429", "status:500", "status:404"};
// Answers about experiments that are configurations, and lead nowhere.
constexpr const char* badAnswers[] = {
    R"({"client": {}})",
    R"({"client": {"web_gl_games_url@2": ""}})",
    R"({"client": {"web_gl_games_url@2": "https://nowhere.localhost/list.json"}})",
    R"({"client": {"tile_catalog_config": {"config_url@2": "nowhere", "default_config_url": "/cache/nowhere/a.json"}}})",
    R"({"client": {"tile_catalog_config": {"config_url@2": "/fresh-cache/main-cdn/none.json", "use_backend_config": true}}})",
    R"({"client": {"protocols": {"main-cdn": "http://moved.localhost:1", "squidex-object": "http://moved.localhost:1"}}})",
    R"({"client": {"addressables_configs_urls": ["nowhere", "http://moved.localhost:1/a.json"], "clear_addressables_cache": true}})",
};

int NumberFrom(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? ParseInt(text).value_or(otherwise) : otherwise;
}

// The parameter is the seed, so one trial draws the same choices again as long as the app asks in
// the same order.
struct HostileServers : testing::TestWithParam<int> {
    template <std::size_t count> const char* Draw(const char* const (&from)[count]) {
        return from[std::uniform_int_distribution<std::size_t>(0, count - 1)(chance)];
    }

    // Picks one answer about experiments for the whole time, but a manner anew at each call with a
    // path, and notes it in drawn for the failure text.
    void TurnHostile() {
        app.backEnd.SetExperiments(Draw(badAnswers));
        app.server.DrawTroubles([this](const std::string& path) {
            const std::string manner = Draw(manners);
            drawn += path + " " + manner + "\n";
            return manner == "right" ? Trouble{} : *Trouble::Parse(manner);
        });
    }

    void TurnRight() {
        app.server.DrawTroubles(nullptr);
        app.server.Behave();
        app.backEnd.SetExperiments(R"({"client": {}, "tests": {}})");
    }

    // Each call is a fresh launch. The course is cleared for it, so a failure prints the states of
    // this start alone, while drawn goes on gathering over all of them.
    testing::AssertionResult ShowsCatalogWithin(float seconds) {
        app.SkipOnboarding();
        app.Launch().services->loop.StateChanged.Subscribe(app.root(), [this](auto&, const AppModel& entered, auto&) {
            course += Format("{0:0.0} {1}\n", app->App().GetClock().realTime, entered.Name());
        });
        course.clear();
        testing::AssertionResult shown = app.PlayUntil([this] { return app.ShowsCatalog(); }, seconds);
        if (std::getenv("TRIAL")) std::cout << course << app->App().GetClock().realTime << " the catalog\n";
        return shown << "\n" << course << drawn;
    }

    std::mt19937 chance{unsigned(GetParam())};
    std::string drawn, course;
    // Declared last and so destroyed first: its server and loop hold callbacks that draw from
    // chance and write to drawn and course.
    TestApp app;
};

}

// The first start meets a healthy server, so the device has known a family and a catalog before
// the trouble begins.
TEST_P(HostileServers, AFamilyThatHasPlayedPlaysWithinTenSecondsAndLosesNothing) {
    app.SignIn(parent);
    ASSERT_TRUE(app.StartsToCatalog());
    TurnHostile();
    const int starts = std::getenv("TRIALS") ? 3 : 1; // such a server takes real time
    for (int start = 0; start < starts; ++start) ASSERT_TRUE(ShowsCatalogWithin(mostSeconds)) << "start " << start;
    app.services().hosting.saver.SaveProgress(parent, "maze", "level 2");
    app.Play(1);

    TurnRight();
    app.SignIn(parent); // again, if the token was refused
    ASSERT_TRUE(ShowsCatalogWithin(mostSeconds));
    const auto loaded = app.services().hosting.saver.LoadProgress(parent, "maze"); // as whenever the child plays on
    ASSERT_TRUE(app.PlayUntil([&] { return loaded.Done(); }));
    EXPECT_EQ(loaded.Answer().progress, "level 2");
    // The progress loaded above need not have come from the server, so this looks into the back
    // end's own record, with 400 seconds for it to arrive.
    EXPECT_TRUE(app.PlayUntil([&] { return !app.backEnd.ProgressOf(parent, "maze").IsNull(); }, 400)) << drawn;
}

// Odd trials begin with a family, even ones with nobody; the default trials 1 and 2 thus cover
// both.
TEST_P(HostileServers, AFirstStartShowsTheCatalog) {
    if (GetParam() % 2) app.SignIn(parent);
    TurnHostile();
    // The first start gets 20 seconds; the next one, which may use what the first has stored, gets
    // the usual 10.
    ASSERT_TRUE(ShowsCatalogWithin(2 * mostSeconds));
    ASSERT_TRUE(ShowsCatalogWithin(mostSeconds));
}

TEST(HostileExperiments, NoneKeepsTheFamilyOutNorOutlastsItsMending) {
    TestApp app;
    app.SignIn(parent);
    for (const char* answer : badAnswers) {
        SCOPED_TRACE(answer);
        app.backEnd.SetExperiments(answer);
        for (int start = 0; start < 2; ++start) {
            app.SkipOnboarding();
            app.Launch();
            ASSERT_TRUE(app.PlayUntil([&] { return app.ShowsCatalog(); }, mostSeconds));
            EXPECT_FALSE(app.Find<PaywallFailWindow>()) << "who can play needs no advice";
        }
    }
    // The one app has by now been through all the bad answers, so the value 3 and a list with
    // games show that none of them still has a hold.
    app.backEnd.SetExperiments(R"({"client": {"free_memory_limit_mb": 3}})");
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_TRUE(app.PlayUntil([&] { return app.root().global().RemoteConfig->Client.FreeMemoryLimitMb == 3; }));
    EXPECT_FALSE(WebGlGameConfigLoader::Config->Games.empty());
}

// The end of Range is exclusive: TRIAL=17 with TRIALS=1 gives 17 alone, and with neither set the
// trials are 1 and 2.
INSTANTIATE_TEST_SUITE_P(Trial, HostileServers,
                         testing::Range(NumberFrom("TRIAL", 1), NumberFrom("TRIAL", 1) + NumberFrom("TRIALS", 2)));
