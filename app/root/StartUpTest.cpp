/*
 * Runs the whole start-up against a local server and a test back end, and checks that it gets to
 * the catalog under trouble: no network, failing servers, broken storage, failing or hanging
 * steps, restarts half way. Tests launch the app through TestApp, often twice, because what the
 * first run stores is what the second has to cope with. Trouble is put in place either before the
 * launch or between the launch and the first frame, since start-up does not begin until that
 * frame.
 */
#include "app/backend/Commands.h"
#include "app/crash/CrashLog.h"
#include "app/data/DatabaseHandle.h"
#include "app/loop/AppAnalytics.h"
#include "app/loop/NeutralReply.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/root/steps/Steps.h"
#include "app/root/testing/TestApp.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/popups/StandardScreens.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using namespace testing;

namespace {

constexpr std::int64_t parent = 7;

// Counts how often the app has entered a state since its launch. The history lives on through
// restarts, so the counts add up across them.
int Visits(const TestApp& app, AppModel::Case state) {
    return std::ranges::count(app.root().AppStatesHistory(), state, [](const auto& item) { return item.Model.Kind(); });
}

// What a later start of a signed-in family goes through.
struct Course {
    // Records one undisturbed run and quits. It leaves the family signed in and onboarding
    // skipped, which the later launches of the same test build on. The subscription captures this
    // object, so the run has to end before the constructor returns.
    explicit Course(TestApp& app) {
        app.SignIn(parent);
        app.SkipOnboarding();
        app.Launch().services->loop.CommandSent.Subscribe(app.root(),
                                                          [this](const Cmd& command) { commands.push_back(command); });
        EXPECT_TRUE(app.ReachesCatalog());
        for (const auto& item : app.root().AppStatesHistory()) states.push_back(item.Model.Kind());
        app.Quit();
    }
    std::vector<Cmd> commands;
    std::vector<AppModel::Case> states;
};

}

TEST(StartUp, ReachesTheCatalogWithAndWithoutNetwork) {
    // Both orders are tried: online and then offline, where the second run lives on what was
    // stored, and offline and then online, where the first run has nothing but the package.
    for (const bool firstIsOnline : {true, false}) {
        TestApp app;
        const common::LogRecorder log;
        if (!firstIsOnline) app.server.Stop();
        ASSERT_TRUE(app.StartsToCatalog());
        EXPECT_TRUE(app.root().global().FirstLaunch);

        if (firstIsOnline) app.server.Stop();
        else ASSERT_TRUE(app.server.Start());
        ASSERT_TRUE(app.StartsToCatalog());
        EXPECT_FALSE(app.root().global().FirstLaunch);
        EXPECT_EQ(log.Count("Unhandled message"), 0);
        EXPECT_EQ(log.Count("using the packaged sounds"), 0) << "the lists of sounds ship with the app";
    }
}

TEST(StartUp, ReachesTheCatalogWhenTheServersOnlyFail) {
    for (const devserver::Trouble& trouble : {devserver::Trouble{.status = 500}, {.status = 200}, {.cutOff = true}}) {
        TestApp app;
        app.SignIn(parent);
        app.server.Misbehave("/*", trouble);
        // Takes the connection check out of the trouble set for all paths, so that the app
        // believes it is online and really meets the failing answers.
        app.server.Misbehave("/connection", {});
        EXPECT_TRUE(app.StartsToCatalog()) << trouble.status;
    }
}

TEST(StartUp, ReachesTheCatalogWhenTheContentHostsChangeOnTheWay) {
    TestApp app;
    app.SkipOnboarding();
    app.Launch();
    ASSERT_TRUE(app.Reaches<AppModel::AwaitingJingleInStartScene>());
    const std::string moved =
        Format(R"({{"client": {{"protocols": {{"squidex-assets": "http://moved.localhost:{0}"}}}}}})", app.server.Port());
    ASSERT_TRUE(app.services().config.ApplyAnswer(moved, "an experiment"));
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST(StartUp, AFolderThatWasInUseOpensWhateverTheHostsAreCalledNow) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    app.server.Stop();
    common::ConnectionsData& hosts = common::AdminData::Instance().connectionsData;
    // Names under .invalid never resolve. With the server stopped as well, the picture below can
    // come from nowhere but the folder filled by the first run.
    hosts = {"https://a.invalid", "https://a.invalid", "https://a.invalid", "https://a.invalid", "https://a.invalid"};
    ASSERT_TRUE(app.StartsToCatalog());
    const auto picture = app.services().gameDownloads->Download("main-cdn://catalog/chef.svg");
    ASSERT_TRUE(app.PlayUntil([&] { return picture.Done(); }));
    EXPECT_TRUE(picture.Answer()) << "tiles keep their pictures";
}

TEST(StartUp, AStateThatStopsSaysSoAndItsButtonStartsAnew) {
    TestApp app;
    app.SkipOnboarding();
    app.Launch();
    ASSERT_TRUE(app.Reaches<AppModel::FunnelNotRequired>());
    // Makes the current state fail, as a broken assumption inside it would. Start-up then halts
    // behind the failure window until the button is tapped.
    app.root().msgs().assertFail();
    app.Play(1);
    ASSERT_TRUE(app.Find<PaywallFailWindow>());
    TestParent::Tap("LoginButton");
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST(StartUp, SaysInTheFamilysLanguageThatNotEvenItsSecretsAreThere) {
    for (const auto& [language, text] : {std::pair(Language::Eng, "Nothing is lost"), {Language::Rus, "Ничего не пропало"}}) {
        TestApp app;
        app.options.language = language;
        // Replaces the executor before the first frame. The step itself completes normally and
        // reports its failure by message, which is the path that leads to the window.
        app.Launch().Dispatcher().Set(Cmd::Case::InitializeSecrets, [&](const Cmd&) {
            app.root().msgs().secretsInitializeFailed();
            return Ready();
        });
        app.Play(1);
        ASSERT_TRUE(app.Find<PaywallFailWindow>());
        EXPECT_THAT(app.Find<PaywallFailWindow>()->UIDocument().Named("SubtitleVPN").GetLabel().text, StartsWith(text));
    }
}

TEST(StartUp, EveryCommandThatNeedsAnExecutorHasOne) {
    using enum Cmd::Case;
    TestApp app;
    const CommandDispatcher& dispatcher = app.Launch().Dispatcher();
    std::vector<Cmd::Case> without;
    // Walks through the enum by number, so a newly added command is checked too. The match below
    // is exact: it fails both when another command lacks an executor and when a listed one gains
    // one.
    for (int command = 0; command < Cmd::caseCount; ++command)
        if (!dispatcher.HasExecutor(Cmd::Case(command))) without.push_back(Cmd::Case(command));
    EXPECT_THAT(without, UnorderedElementsAre(InitializeLinker, InitializePushNotificationManager, InitializeAppUtils,
                                              InitializeThreadManager, UpdateTotalGameDifficultyInChild));
}

TEST(StartUp, TheExecutorsThatNoStateIssuesCanBeCalled) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    LocalAssetsHandler& assets = app.services().webContent.localAssets;
    const AssetInfo wrapper = assets.WebGLGameWrapperAssetInfo();
    const Cancellation cancelled;
    cancelled.Cancel();
    // The answer is read without playing a frame: work that is cancelled beforehand must finish at
    // once, and with false.
    EXPECT_FALSE(HandleLocalAssetsAndAwait(app.root(), {wrapper}, cancelled).Answer());
    const Task<bool> handling = HandleLocalAssetsAndAwait(app.root(), {wrapper}, {});
    ASSERT_TRUE(app.PlayUntil([&] { return handling.Done(); }));
    EXPECT_TRUE(handling.Answer());
    EXPECT_EQ(assets.GetStateFor(wrapper.AssetFolderName), AssetsHandleState::Success);
}

TEST(StartUp, TheQueueOfInitialisationGoesOutOneCommandAFrameWhateverFails) {
    TestApp app;
    std::vector<std::string> started;
    const Subscription tracing = AppAnalytics::CommandTraced.Subscribe([&](const std::string& line) {
        if (line.starts_with("START")) started.push_back(line);
    });
    // One step throws on purpose. The queue must carry on at its usual pace, and taking the faults
    // below accounts for the single one expected.
    app.Launch().On<Cmd::InitializeHardwareAnalytics>([](AppManager&) { throw std::runtime_error("no hardware"); });
    ASSERT_TRUE(app.Reaches<AppModel::ScenarioStarting>());
    EXPECT_EQ(app.TakeFaults().size(), 1u);
    EXPECT_THAT(*ReadFile(AnalyticsFile::Path()), HasSubstr(R"("Place":"AnalyticsInitialized")"));

    const auto first = std::ranges::find_if(started, [](const auto& line) { return Contains(line, "HardwareAnalytics"); });
    // The frame is the number after the last colon of the traced line. If the hardware step
    // started in frame 12, the next command is due in 13, the ninth after it in 21 and the
    // seventeenth in 29. A failure that held up the queue, or a command that shared a frame, would
    // shift these numbers.
    const int frame = ParseInt(Split(*first, ":").back()).value();
    EXPECT_THAT(started, IsSupersetOf({Format("START command:InitializeAnalytics frame:{0}", frame + 1),
                                       Format("START command:InitializeCrashlytics frame:{0}", frame + 9),
                                       Format("START command:PelnorInitialize frame:{0}", frame + 17)}));
}

TEST(StartUp, GoesOnWhenAStepFailsStaysSilentOrHangs) {
    using enum Cmd::Case;
    // Without these there is nothing to go on with.
    const std::set vital{InitializeSecrets,
                         InitializeBackendService,
                         LoadAddressablesConfigs,
                         LoadWebGlGameConfig,
                         StartGameIterator,
                         HandleLocalAssetsAndForget,
                         AwaitCloudSquidexRootDirectoryHandling,
                         ReadOnboardingCompletedFlag,
                         GenerateRemoteConfig};
    // Three ways to fail: the first throws, the second completes without sending the message its
    // state waits for, and the third returns a task that nobody ever completes.
    const CommandDispatcher::Executor failures[] = {[](const Cmd&) -> Task<> { throw std::runtime_error("the service failed"); },
                                                    [](const Cmd&) { return Ready(); },
                                                    [](const Cmd&) -> Task<> { return Completion<>(); }};
    TestApp app;
    const Course course(app);
    std::vector<Cmd::Case> steps;
    // Keeps the commands for which a neutral reply exists, as start-up can go on without their
    // real result, and leaves out the vital ones.
    for (const Cmd& command : course.commands)
        if (NeutralReply(command, {}) && !vital.contains(command.Kind())) steps.push_back(command.Kind());
    ASSERT_GT(steps.size(), 20u);

    // Every third fails in one run, so that most have the work of their neighbours to stand on.
    for (std::size_t round = 0; round < 3; ++round) {
        AppManager& root = app.Launch();
        // Round 0 breaks steps 0, 3, 6 and so on, round 1 steps 1, 4, 7. Dividing by 3 numbers the
        // broken steps within a round, and the remainder deals out the failures in turn: step 0
        // throws, step 3 stays silent, step 6 hangs, step 9 throws again.
        for (std::size_t at = round; at < steps.size(); at += 3) root.Dispatcher().Set(steps[at], failures[at / 3 % 3]);
        ASSERT_TRUE(app.PlayUntil([&] { return app.ShowsCatalog(); }, 1000)) << "round " << round;
        // One message for each kind of failure: the thrown text itself, no answer from the silent
        // step, and too long from the hanging one.
        EXPECT_THAT(app.TakeFaults(),
                    IsSupersetOf({HasSubstr("the service failed"), HasSubstr("no answer"), HasSubstr("too long")}));
    }
    EXPECT_THAT(*ReadFile(CrashLog::Path()), ContainsRegex("the service failed.*STATE_CHANGED to:"));
}

TEST(StartUp, RestartsFromEveryStepAndHearsNothingOfTheRunBefore) {
    TestApp app;
    // Run for what it leaves behind: a signed-in family that has finished onboarding.
    const Course course(app);
    const common::LogRecorder log;
    app.Launch();
    ASSERT_TRUE(app.Reaches<AppModel::ScenarioStarting>());
    // Each run gets one waiting state further than the one before.
    std::set<AppModel::Case> left;
    while (!left.contains(AppModel::Case::GameIteratorStarted)) {
        // The condition also does the recording: insert reports true just for a state not seen
        // before, so play stops there and the restart below hits that state. States already in the
        // set are passed through. Restarting itself is tested first and so never enters the set,
        // and the loop ends once GameIteratorStarted has been restarted from.
        ASSERT_TRUE(app.PlayUntil(
            [&] { return !app.IsIn<AppModel::Restarting>() && left.insert(app.services().loop.Model().Kind()).second; }));
        app.root().StartRestartGame();
        ASSERT_TRUE(app.IsIn<AppModel::Restarting>());
    }
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_GE(left.size(), 6u);
    // A message left over from an earlier run would arrive in a state that does not expect it and
    // be logged as unhandled.
    EXPECT_EQ(log.Count("Unhandled message"), 0);
    EXPECT_EQ(app.root().global().User.Auth.Puid, parent);
}

TEST(StartUp, RestartsAfterSixHoursAwayAndWhenAPageHasAskedForIt) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    const auto stayAway = [&](int minutes) {
        app->SetPaused(true);
        app->SetPaused(false);
        // The clock is in seconds: 359 minutes add 21540 and must not restart, 360 add 21600 and
        // must. It moves after the return from the pause, so the absence has to be judged in the
        // frame that follows.
        app->App().GetClock().realTime += minutes * 60;
        app->Frame();
        EXPECT_TRUE(app.ReachesCatalog());
        return Visits(app, AppModel::Case::Restarting);
    };
    EXPECT_EQ(stayAway(359), 0);
    EXPECT_EQ(stayAway(360), 1);

    app.root().msgs().setRestartOnAppFocus();
    app->SetFocus(false);
    app->SetFocus(true);
    ASSERT_TRUE(app.ReachesCatalog());
    // Two in total: the restart after 360 minutes, and this one. The brief loss of focus would not
    // cause it without the request before.
    EXPECT_EQ(Visits(app, AppModel::Case::Restarting), 2);
}

TEST(StartUp, ASignedInFamilyIsKnownToTheBackEndAndKeepsItsLanguage) {
    TestApp app;
    app.SignIn(parent);
    app.backEnd.SetExperiments(R"({"client": {"free_memory_limit_mb": 3, "clear_addressables_cache": true}})");
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(app.root().global().User.Auth.Puid, parent);
    EXPECT_EQ(app.root().global().RemoteConfig->Client.FreeMemoryLimitMb, 3);
    EXPECT_EQ(Visits(app, AppModel::Case::ClearAddressablesCache), 1);
    // The subscription may go out after the catalog is reached, so play goes on until the server
    // has counted it.
    EXPECT_TRUE(app.PlayUntil([&] { return app.server.Count("/v2/subscribe/app") == 1; }));
    EXPECT_EQ(app.backEnd.UserOf(parent)["app"]["language"], Json("Eng"));

    // Takes effect with the next launch, where the new option has to win over the language saved
    // for the family.
    app.options.language = Language::Rus;
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(app.root().global().Language(), Language::Rus);
}

TEST(StartUp, ReachesTheCatalogWhateverConfigurationIsStored) {
    TestApp app;
    app.SignIn(parent);
    // Three kinds of bad text: JSON that breaks off, valid JSON that is no object, and the right
    // shape with a word where a number belongs. The same text comes from both stored
    // configurations and from the back end, so none of them can make up for another.
    for (const char* text :
         {R"({"client": {"protocols": {"main-c)", "[1, 2]", R"({"client": {"free_memory_limit_mb": "much"}})"}) {
        SCOPED_TRACE(text);
        RealmDatabase::SaveDefaultConfig(text);
        RealmDatabase::SaveAbTest(text);
        app.backEnd.SetExperiments(text);
        ASSERT_TRUE(app.StartsToCatalog());
        // With the stored and the fetched text unusable, this entry must come from the
        // configuration in the package.
        EXPECT_TRUE(app.root().global().RemoteConfig->Client.Protocols.contains("squidex-assets"));
    }
}

TEST(StartUp, ADamagedDatabaseIsSetAsideAndNobodyIsGreetedAsNew) {
    TestApp app;
    // Closes the database first, so that the file can be overwritten and the next launch opens it
    // afresh.
    RealmDatabase::Dispose();
    ASSERT_TRUE(WriteFile(DatabaseHandle::File(), std::string(4096, 'x')));
    app.Launch();
    // Checked before a frame is played: the damaged file is already set aside while the app is
    // being put together.
    EXPECT_EQ(ReadFile(DatabaseHandle::File().native() + ".damaged")->size(), 4096u);
    ASSERT_TRUE(app.ReachesCatalog());
    // Taken as it is, whatever the mending made of it. What counts is that the new database keeps
    // it and adds one run.
    const int runs = app.root().global().RunCount;
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(app.root().global().RunCount, runs + 1);
    // Clearing the data must also remove the copy set aside, as it may still hold the family's
    // records.
    ASSERT_TRUE(RealmDatabase::RemoveAll());
    EXPECT_FALSE(std::filesystem::exists(DatabaseHandle::File().native() + ".damaged"));
}

TEST(StartUp, OldSavesWaitForAnAccountAndReplaceNoNewerOnes) {
    TestApp app;
    // The row ties the number 55 to the saves 55_maze and 55_chef below. Nobody is signed in yet,
    // so the first start must leave them alone and not file them under account 0.
    DatabaseHandle()->Run("INSERT INTO UserParentPersistedData VALUES (5, NULL, NULL, NULL, 0, 55, '[55]', 1, 'RU', 'Rus')");
    RealmDatabase::SaveString("LastMigrationVersion", "not a version");
    for (const char* id : {"55_maze", "55_chef"}) RealmDatabase::SaveWebGlGameData(id, "old", 100);
    // Saved at 200, later than the 100 of the old chef save. After the sign-in as 7, maze moves
    // over because 7 has none, while chef keeps its newer text.
    RealmDatabase::SaveWebGlGameData("7_chef", "newer", 200);
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(RealmDatabase::ReadWebGlGameData("0_maze"), std::nullopt);

    app.SignIn(parent);
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(RealmDatabase::ReadWebGlGameData("7_maze")->value().data, "old");
    EXPECT_EQ(RealmDatabase::ReadWebGlGameData("7_chef")->value().data, "newer");
    EXPECT_EQ(RealmDatabase::ReadString("LastMigrationVersion"), common::ApplicationUtils::Version());
}

TEST(StartUp, ANewVersionWithAnUnsentSaveAndNoNetworkReachesTheCatalog) {
    TestApp app;
    app.SignIn(parent);
    ASSERT_TRUE(app.StartsToCatalog());
    app.server.Stop();
    // Sent while the server is down, so the save stays unsent and the next run has to take it
    // along.
    std::make_shared<ComSaveGameData>("maze", "level 2", parent, DateTime::UtcNow())->SendAsync();
    app.Play(1);

    app.Launch();
    // Has to follow the launch, which sets the version itself and would overwrite this one, and to
    // precede the first frame, in which start-up begins to read it.
    common::ApplicationUtils::SetVersion("99.0.0");
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(app.root().global().LaunchAfterUpdate);
    ASSERT_TRUE(app.server.Start());
    EXPECT_TRUE(app.PlayUntil([&] { return !app.backEnd.ProgressOf(parent, "maze").IsNull(); }));
}

TEST(StartUp, ARejectedTokenIsDroppedOnceAndTheCatalogIsReached) {
    TestApp app;
    app.SignIn(parent);
    app.server.Misbehave("/v2/users/me", {.status = 401});
    ASSERT_TRUE(app.StartsToCatalog());
    // A second drop in the same run would lower this count further.
    EXPECT_EQ(app.root().global().ForceTokenDropsRemaining, 2);
    EXPECT_FALSE(app.root().global().CurrentVentrel.Exists);
}

TEST(StartUp, StopsAtAVersionThatIsRefusedAndGoesOnOnceItIsSupportedAgain) {
    TestApp app;
    app.SkipOnboarding();
    app.Launch();
    // Set between the launch and the first frame, so the refusal is in place before the app asks.
    app.backEnd.SetVersionSupported(common::ApplicationUtils::Version(), false);
    ASSERT_TRUE(app.Reaches<AppModel::VersionNotSupported>());
    // Gives the app time to slip past the refusal, which it must not do.
    app.Play(5);
    EXPECT_TRUE(app.IsIn<AppModel::VersionNotSupported>());

    app.backEnd.SetVersionSupported(common::ApplicationUtils::Version(), true);
    EXPECT_TRUE(app.StartsToCatalog());
}

TEST(StartUp, WarnsOfLittleStorage) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    // The first start has stored this configuration. Changing the one value and keeping the rest
    // leaves it valid for the next run.
    Json config = *Json::Parse(*RealmDatabase::LoadDefaultConfig());
    // Two billion megabytes are about 2000 terabytes, more than a device has free, so the warning
    // is due wherever the test runs.
    config.Find("client")->Set("free_memory_limit_mb", 2'000'000'000);
    RealmDatabase::SaveDefaultConfig(config.Compact());
    app.Launch();
    ASSERT_TRUE(app.Reaches<AppModel::ScenarioStarting>());
    EXPECT_EQ(app.Find<UIMessageWindowScreen>()->Text(), LocalizationUI::MemoryWarning());
}
