// A family that plays, edits, signs in and out and restarts, while each address of the back end has its own way to fail.
#include "app/backend/testing/TestBackend.h"
#include "engine/base/Random.h"

using namespace engine;
using namespace app;

namespace {

// A random run that the parameter seeds. Each step does one thing a family might do, and the maps
// below remember the last name and progress written for each account. In the end the back end must
// hold exactly those, and the stored queue must be empty.
struct Trial : TestBackend, testing::WithParamInterface<int> {
    // As the app does.
    void ApplyError(const IWebCommand& command) override {
        // Only a 401 ends the session. The next step of LivesOn finds no token and signs the same
        // user in again.
        if (command.StatusCode() != HttpStatus::Unauthorized) return;
        service->SetAuthToken({});
        service->CancelAllCommands();
    }

    void DrawManners() {
        const devserver::Trouble troubles[] = {{},
                                               {},
                                               {.status = 401},
                                               {.status = 429},
                                               {.status = 500},
                                               {.status = 503, .times = 2},
                                               {.cutOff = true},
                                               {.stall = true}};
        // Ends the earlier troubles first, so an address that now draws an empty one really works
        // again.
        server.Behave();
        for (const char* path :
             {"/v1/users/me", "/v2/users/me", "/v1/users/me/game/maze/progress", "/v1/users/me/game/dots/progress"})
            server.Misbehave(path, Random(troubles));
    }

    // Moves the time on in whole seconds, letting background work finish after each. A part of a
    // second counts as a full frame: 2.5 gives three.
    void Play(double seconds) {
        for (double left = seconds; left > 0; left -= 1) {
            scene.Engine::Frame(1);
            scene.WaitUntil([] { return !WorkPending(); });
        }
    }

    void LivesOn() {
        if (!service->GetAuthToken().Value) SignIn(user); // a guest's saves and edits are nobody else's
        switch (RandomInteger(0, 10)) {
        case 0: Launch(), SignIn(user); break; // killed
        // Signing out: the token goes, the user becomes the guest -1, and then the commands are
        // cancelled.
        case 1: service->SetAuthToken({}), service->SetPuid(-1), service->CancelAllCommands(); break;
        case 2: SignIn(user = user == 7 ? 8 : 7); break;
        case 3: DrawManners(); break;
        case 4: Send<ComUserGetV2>("user"); break;
        // Each text comes from the growing counter and is therefore unique, so an older write that
        // wins in the end cannot pass for the last one.
        case 5: Send<ComUserUpdate>("edit", names[user] = ToText(++changes), std::nullopt, std::nullopt); break;
        default:
            const std::string game = RandomInteger(0, 2) ? "maze" : "dots";
            // Each save is a second later than the one before, so the dates follow the order of
            // the writes.
            now = now.AddSeconds(1);
            Send<ComSaveGameData>("save", game, progress[{user, game}] = ToText(++changes), user, now);
        }
        // Many steps pass without any time, so that commands pile up and later steps meet them
        // still waiting.
        if (RandomInteger(0, 3) == 0) Play(Random(0.f, 20.f));
    }

    std::int64_t user = 7;
    int changes = 0;
    DateTime now = At(10);
    std::map<std::int64_t, std::string> names;
    std::map<std::pair<std::int64_t, std::string>, std::string> progress;
};

TEST_P(Trial, LosesNothingThatWasEarnedOrWritten) {
    SeedRandom(GetParam());
    services.timeout = 0.1;
    Launch();
    // Ends with 7, the account in which the member user starts. Both accounts exist on the server
    // before any trouble begins.
    for (const std::int64_t account : {8, 7}) {
        SignIn(account);
        ASSERT_TRUE(scene.Await(service->FetchServerUserV2("Rus")).user);
        ASSERT_TRUE(Drain());
    }
    DrawManners();
    for (int step = 0; step < 60; ++step) LivesOn();

    server.Behave();
    for (const std::int64_t account : {7, 8}) {
        SignIn(account);
        // Waits until no stored command of this account is left. Playing inside the condition
        // moves the time on, so that commands which were put off come due.
        ASSERT_TRUE(scene.WaitUntil([&] {
            Play(10);
            return !Contains(StoredQueue(), Format(R"("$sender":{0})", account));
        }));
        // An account whose name was never edited in this run has nothing to compare.
        if (names.contains(account)) EXPECT_EQ(backEnd.UserOf(account)["personal"]["name"], names[account]);
    }
    for (const auto& [key, text] : progress) EXPECT_EQ(backEnd.ProgressOf(key.first, key.second)["progress"], text) << key.second;
    EXPECT_EQ(StoredQueue(), "[]");
}

// The seeds 1 to 6; the upper bound is not included.
INSTANTIATE_TEST_SUITE_P(, Trial, testing::Range(1, 7));

}
