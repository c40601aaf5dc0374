/*
 * Runs the real app loop and applier against a test server and checks what its answers do to the
 * app. The fixture plays the world around the loop: it notes each command by name and answers most
 * of them with a message, which moves start-up on. The server's answers reach the applier, which
 * sends messages into the loop, and these may issue further commands. The tests then read the
 * model, the noted commands, the stored answers and the queue. The last test drives the request
 * tracker by hand instead.
 */
#include "app/backend/ResponseApplier.h"
#include "app/backend/PersistedResponses.h"
#include "app/backend/RequestTracker.h"
#include "app/backend/testing/TestBackend.h"
#include "app/config/ConfigService.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/NeutralReply.h"
#include "app/loop/testing/NoLocalAssets.h"

using namespace engine;
using namespace app;

namespace {

// The real app loop, whose start-up goes as far as the step after the version check.
struct Applied : TestBackend, IExperimentsAudience {
    Applied() {
        config.GenerateDefault();
        Launch(&applier);
        SignIn(7);
    }

    bool IsMetaGameOnMap() const override { return true; }
    void BroadcastReinitializeMessage() override { broadcasts++; }

    void Execute(const Cmd& command) {
        commands.emplace_back(command.Name());
        if (const auto* set = command.As<Cmd::SetFeatureFlags>()) flags.SetFeatureFlags(set->featureFlagsData);
        // Without a reply to CheckVentrelCache start-up rests in that state, which is the one that
        // the version cases expect of a supported app.
        if (command.Is<Cmd::CheckVentrelCache>() || command.Is<Cmd::DropAmToken>()) return;
        if (command.Is<Cmd::InitializeSecrets>()) loop.msgs.secretsInitialized();
        else if (loop.Model().Is<AppModel::AppInitializing>()) loop.msgs.appInitialized();
        else if (command.Is<Cmd::GenerateRemoteConfig>()) loop.msgs.localRemoteConfigGenerated(config.Config());
        else if (command.Is<Cmd::CheckVersionSupported>()) CheckVersion(this);
        else if (const auto reply = NeutralReply(command, loop.GlobalModel())) loop.msgs.Send(*reply);
    }

    // Stands in for the app's version step: it asks the service, then reports the verdict a frame
    // later. That gap lets the server's answer reach the applier while the loop is still checking.
    static Task<> CheckVersion(Applied* self) {
        co_await self->service->CheckVersionSupported();
        co_await NextFrame();
        // After a restart the worst case: the server's answer comes before the step has reported.
        if (self->Issued("Restart") == 1) co_await Until([self] { return self->Queued() == 0; });
        if (self->service->IsVersionSupported()) self->loop.msgs.versionCheckSupported();
        else self->loop.msgs.versionCheckNotSupported();
    }

    // Holds the server's answers back until start-up has acted on the stored one.
    void StartUp() {
        // With the server silent, start-up can go by the stored verdict alone. Its answer then
        // comes in as a late one, which may contradict what the app has already acted on.
        server.Misbehave("*", {.never = true});
        loop.msgs.initializeSecrets();
        scene.Play(0.1f);
        server.Behave();
        ASSERT_TRUE(Drain());
        scene.Play(0.1f);
    }

    int Issued(const std::string& command) const { return int(std::ranges::count(commands, command)); }

    NoLocalAssets assets;
    AppUpdater loop{assets};
    ConfigService config{Language::Rus};
    FeatureFlagsService flags;
    ResponseApplier applier{loop, config, *this};
    Lines commands;
    int broadcasts = 0;
    // Declared last, so it is destroyed first, before the list, the flags and the loop that its
    // callback uses.
    Subscription executing = loop.CommandSent.Subscribe([this](const Cmd& command) { Execute(command); });
};

struct VersionCase {
    std::string name;
    // Empty if no verdict has been stored, as at a first launch.
    std::optional<bool> stored;
    bool onServer;
    int restarts;
};

struct VersionVerdict : Applied, testing::WithParamInterface<VersionCase> {};

TEST_P(VersionVerdict, IsReachedWithNoNeedlessRestart) {
    const auto& [name, stored, onServer, restarts] = GetParam();
    if (stored) RealmDatabase::SaveVersionSupported("2.3.1", *stored);
    backEnd.SetVersionSupported("2.3.1", onServer);
    StartUp();
    EXPECT_EQ(loop.Model().Name(), std::string(onServer ? "CheckingVentrelCache" : "VersionNotSupported"));
    // In "Withdrawn" the stored yes lets start-up pass, then the server's no restarts the app
    // once. The second start-up finds the no, and the same answer arriving during its check must
    // not cause another restart.
    EXPECT_EQ(Issued("Restart"), restarts);
    // Once also for "StillRefused", where the server repeats the no while the window is already
    // open.
    EXPECT_EQ(Issued("ShowVersionNotSupported"), !onServer || stored == false ? 1 : 0);
    // The update window comes from start-up, never over whatever ran before the restart.
    if (!onServer && restarts > 0) EXPECT_EQ(Issued("SetUserId"), 1);
}

const VersionCase versionCases[] = {{"FirstLaunch", {}, true, 0},      {"FirstLaunchRefused", {}, false, 0},
                                    {"StillSupported", true, true, 0}, {"StillRefused", false, false, 0},
                                    {"Withdrawn", true, false, 1},     {"SupportedAgain", false, true, 1}};
INSTANTIATE_TEST_SUITE_P(Applied, VersionVerdict, testing::ValuesIn(versionCases),
                         [](const auto& row) { return row.param.name; });

TEST_F(Applied, AnAnswerThatSaysNothingOfTheVersionOrTheUserIsNone) {
    for (const char* trouble : {"{}", R"({"message":"Something went wrong"})"}) {
        server.Serve("/v1/apps/lintaro/version/2.3.1", trouble);
        scene.Await(service->CheckVersionSupported());
        EXPECT_TRUE(service->IsVersionSupported()) << trouble;
        // Nothing may be stored, or the next start-up would take a server's trouble for a verdict.
        EXPECT_EQ(RealmDatabase::GetVersionSupported("2.3.1"), std::nullopt);
        server.Serve("/v2/users/me", trouble);
        scene.Await(service->FetchServerUserV2("Rus"));
    }
    EXPECT_EQ(Issued("ShowVersionNotSupported"), 0);
    EXPECT_EQ(Issued("HandleUserUpdated"), 0);
}

// The stored refusal stands, and start-up shows the window because of it. The unreadable answer
// must neither lift it nor restart the app.
TEST_F(Applied, AnUnreadableVerdictDoesNotRestartARefusedVersion) {
    RealmDatabase::SaveVersionSupported("2.3.1", false);
    server.Serve("/v1/apps/lintaro/version/2.3.1", "<html>");
    StartUp();
    EXPECT_EQ(Issued("Restart"), 0);
    EXPECT_EQ(Issued("ShowVersionNotSupported"), 1);
}

TEST_F(Applied, UserAnswersReachTheModelTheLanguageAndTheFlags) {
    // The flags are JSON inside a text, hence the escaped quotes. This user has no app record; the
    // language comes with the answer to the next address.
    server.Serve("/v2/users/me", R"({"auth":{"puid":7},"experiments":{"flags":"{\"stars\":true}"}})");
    server.Serve("/v1/users/me/apps", R"({"language":"eng"})");
    scene.Await(service->FetchServerUserV2("Rus"));
    EXPECT_EQ(loop.GlobalModel().User.Auth.Puid, 7);
    EXPECT_EQ(loop.GlobalModel().Language(), Language::Eng);

    server.Serve("/v1/users/me", R"({"auth":{"puid":7},"personal":{"name":"Masha"},"app":{"language":"xx"}})");
    Send<ComUserUpdate>("edit", "Masha", std::nullopt, std::nullopt);
    ASSERT_TRUE(Drain());
    EXPECT_EQ(loop.GlobalModel().User.Personal.Name, "Masha");
    // "xx" is no known language, so the applier falls back to Russian, away from the English set
    // before.
    EXPECT_EQ(loop.GlobalModel().Language(), Language::Rus);
    // The answer to the edit names no experiments. The flag survives because the applier hands the
    // model's own to the updated user.
    EXPECT_TRUE(flags.IsFeatureEnabled("stars"));
}

TEST_F(Applied, OnlyAnAnswerThatIsAConfigurationIsStoredAndMerged) {
    const auto fetch = [&](const std::string& answer) {
        backEnd.SetExperiments(answer);
        service->FetchExperiments();
        ASSERT_TRUE(Drain());
    };
    const std::string good = R"({"client":{"free_memory_limit_mb":350}})";
    fetch(good);
    const SharedRemoteConfig merged = config.Config();
    EXPECT_EQ(merged->Client.FreeMemoryLimitMb, 350);
    // The answer says nothing of protocols, so these come from the defaults that it was merged
    // with.
    EXPECT_FALSE(merged->Client.Protocols.empty());

    // The fifth has a readable limit beside protocols of the wrong type. It must be refused as a
    // whole, or the limit would become 1.
    for (const char* bad : {"", "<html>", "[]", "null", R"({"client":{"free_memory_limit_mb":1,"protocols":5}})",
                            R"({"message":"Something went wrong"})"}) {
        fetch(bad);
        EXPECT_EQ(config.Config(), merged) << bad;
        EXPECT_EQ(PersistedResponses::GetAbTest(), good) << bad;
    }
    EXPECT_EQ(Issued("InitializeMeta"), 0);
    // The audience says that the meta game is on the map, so a configuration that turns the map
    // off has to set it up anew.
    fetch(R"({"client":{"game_map":{"active":false}}})");
    EXPECT_EQ(Issued("InitializeMeta"), 1);
    // One for the good answer, six for the bad ones and one for the last: the pages are told even
    // if nothing was stored.
    EXPECT_EQ(broadcasts, 8);

    PersistedResponses::SaveAbtest("damaged");
    EXPECT_FALSE(service->FetchExperiments().Done());
}

TEST_F(Applied, A401DropsTheTokenAndKeepsWhatWasWrittenForTheNext) {
    server.Misbehave("/v1/apps/*", {.status = 401});
    EXPECT_EQ(Ask<ComCheckVersionSupported>("lintaro", "2.3.1").status, 401);
    // The version check carries no token, so its 401 says nothing about one.
    EXPECT_EQ(Issued("DropAmToken"), 0);

    server.Misbehave("/v1/promos/a/view", {.status = 403});
    server.Misbehave("/v1/promos/b/view", {.status = 401});
    for (const char* id : {"a", "b", "c"}) service->SendPromoInteraction(id);
    ASSERT_TRUE(scene.WaitUntil([&] { return Issued("DropAmToken") == 1 && !WorkPending(); }));
    scene.Play(5);
    // The 403 for "a" leaves the token alone, so "b" still goes out. Its 401 stops the sending
    // before "c", and both "b" and "c" stay in the queue.
    EXPECT_EQ(server.Count("/v1/promos/*"), 2);
    EXPECT_EQ(Queued(), 2u);

    // An address that refuses every token costs no second one, also after a restart.
    Launch(&applier);
    SignIn(7);
    ASSERT_TRUE(scene.WaitUntil([&] { return server.Count("/v1/promos/b/view") == 2 && Queued() == 1; }));
    scene.Play(1);
    // The list of commands runs on across the second launch, so this is still the drop from before
    // it.
    EXPECT_EQ(Issued("DropAmToken"), 1);
    server.Behave();
    ASSERT_TRUE(Drain());
}

TEST(RequestTracker, CountsEachSendAndForgetsAllAtARestart) {
    TestScene scene;
    RequestTracker& tracker = scene.Make<RequestTracker>();
    // The second tracker must give way, and the first stays the instance.
    scene.Make<RequestTracker>();
    EXPECT_EQ(&*RequestTracker::Instance, &tracker);
    const ComUserGetV2 command;
    int calls = 0;
    tracker.HandleSend(command);
    tracker.HandleSend(command);
    tracker.WaitForAllRequestDone([&] { calls++; });
    // Two sends make two entries, so the callback has to wait for the second failure.
    for (const int expected : {0, 1}) {
        tracker.HandleNetworkError(command);
        scene.Frame();
        EXPECT_EQ(calls, expected);
    }

    tracker.HandleSend(command);
    tracker.WaitForAllRequestDone([&] { calls++; });
    common::RestartContainer::RestartAll();
    scene.Frame();
    EXPECT_FALSE(tracker.HasPendingRequests());
    // Still 1: the restart has stopped the second wait, though the list is empty now.
    EXPECT_EQ(calls, 1);
}

}
