/*
 * Plays scripted start-ups and compares the states they pass, with the commands that come with
 * each, to lists written down here. A TestRun answers the loop's steps from a Script; Course turns
 * the trace of AppUpdater into lines, and Joined builds the expected course of a first run, a
 * later run or a restart. Since the trace is the source, a new wording in AppUpdater's Trace
 * breaks these tests too. The stretches that follow the deep link serve both the start-up and the
 * restart test, so a new step there is entered once.
 */
#include "app/loop/AppTable.h"
#include "app/loop/testing/TestRun.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using State = AppModel::Case;
using Step = Cmd::Case;
using Lines = std::vector<std::string>;

namespace {

// From the trace: each state that was entered, with the commands that came with it.
Lines Course(const TestRun& run, std::size_t firstLine = 0) {
    const Lines log = run.log.Lines();
    Lines course;
    // The offset must not exceed the number of lines. A caller takes it from the size of the log
    // earlier in the same run, which lets the course after a restart be read alone.
    for (const std::string& line : std::span(log).subspan(firstLine)) {
        if (!line.starts_with("AppUpdater: ")) continue;
        // Split at blanks, a trace line gives "AppUpdater:", the old state, "received", the
        // message, "=>" and the new state, so the states are words 1 and 5. A name with a blank in
        // it would shift them.
        const Lines words = Split(line, " ");
        const std::string &before = words[1], &after = words[5];
        // A message that leaves the state as it was is skipped together with its commands. Trim
        // removes the blank that an empty command list leaves, hence the bare
        // "GameIteratorStarted:" in the catalog stretch.
        if (before != after) course.push_back(Trim(after + ": " + Split(line, " with cmds ").back()));
    }
    return course;
}

// An empty stretch adds nothing, so a test leaves out an optional part by passing Lines().
Lines Joined(std::initializer_list<Lines> stretches) {
    Lines all;
    for (const Lines& stretch : stretches) all.insert(all.end(), stretch.begin(), stretch.end());
    return all;
}

// The commands stand in the order in which they are handed out, so swapping two of them in a rule
// fails the test even if the states stay the same.
const Lines upToTheConfig = {
    "SecretsInitializing: ShowLoadingScreen, InitializeSecrets",
    "AppInitializing: ApplyQueueWithPauseBetween",
    "InitializeBackendService: InitializeBackendService, InitializeMainSender",
    "CheckingIsLaunchAfterUpdate: CheckIsLaunchAfterUpdate",
    "FetchingGuid: FetchGuid, HandelLaunchAfterUpdateFlag",
    "SettingAnalyticsGuid: SetAnalyticsGuid",
    "CheckingAnotherApplications: CheckAnotherApps",
    "LanguageFetching: FetchLanguage",
    "LoadingLocalRemoteConfig: LoadRemoteConfig, HandleLanguageChanged",
};
// Comes in between when no configuration is stored; otherwise LoadingLocalRemoteConfig is followed
// directly by MigrateLocalRemoteConfig.
const Lines generating = {"GeneratingLocalRemoteConfig: GenerateRemoteConfig"};
const Lines upToTheDeepLink = {
    "MigrateLocalRemoteConfig: MigrateLocalRemoteConfig, HandleDailyStatus",
    "LocalAssetsHandling: HandleLocalAssetsAndForget, HandleDailyStatus",
    "InitializingLocalizationSystem: InitializeLocalizationSystem",
    "TryingToSendFirstAppStart: TryToSendFirstAppStart",
    "HandlingLastPushPayload: HandleLastPushPayload",
    "OnboardingCompletedFlagReading: ReadOnboardingCompletedFlag",
    "HandlingDeepLink: HandleDeepLink",
};
// A restart goes back to HandlingDeepLink and not to the first state, so the steps for secrets,
// guid, language and configuration are not repeated. ShowLoadingScreen comes along here because
// SecretsInitializing, which brought it the first time, is passed over.
const Lines restarting = {"Restarting: Restart", "HandlingDeepLink: HandleDeepLink, ShowLoadingScreen"};
const Lines upToTheAccount = {
    "ScenarioStarting: StartScenario",
    "AudioDatabaseInitializing: InitializeAudioDatabase, SendAnalyticsSessionInfo",
    "VersionChecking: CheckVersionSupported",
    "CheckingVentrelCache: CheckVentrelCache",
};
// The account part is cut in three because a run can drop out in between: an empty account ends it
// after this stretch, a failed fetch of the user after the next one.
const Lines gettingAccount = {"GettingCurrentVentrel: GetCurrentVentrel"};
const Lines fetchingUser = {"FetchingServerUser: HandleVentrelChanged, PelnorSubscribe, FetchServerUser"};
const Lines applyingExperiments = {"UpdatingConfigAfterUserFetching: UpdateConfigFromPersisted, SetFeatureFlags"};
const Lines content = {
    "SettingUpAudioConfig: SetupAudioConfig, AnalyticsUpdateMiroskId",
    "LoadAddressablesConfigs: LoadAddressablesConfigs",
    "MigratingGameData: MigrateGameData",
    "LoadingWebGlGameConfig: LoadWebGlGameConfig",
    "AwaitingJingleInStartScene: CheckJingleInStartScene",
};
// This stretch and noFunnel are the two ways from content to catalog; a run takes one of them.
const Lines funnel = {"PreparingToLaunchFunnel: PrepareToLaunchFunnel", "InFunnel: ApplyQueueWithPauseBetween"};
const Lines noFunnel = {
    "FunnelNotRequired: HandleLocalAssetsAndForget, LoadClientConfigData, InitOnboardingContext, LogCheckpoint"};
const Lines catalog = {
    "PreparingToLaunchTileCatalog: SaveFunnelCompleteFlag, PrepareCatalog",
    "AwaitCloudSquidexRootDirectoryHandling: AwaitCloudSquidexRootDirectoryHandling",
    "PreparingAudioSystem: PrepareAudioSystem",
    "InitDifficultyOfAllGames: InitDifficultyOfAllGames",
    "WaitingForJingleCompletedBeforeGameIterator: AwaitJingleCompleted",
    "GameIteratorStarting: StartGameIterator, HideStartScreen, InitializeMeta",
    "GameIteratorStarted:",
};

// Saved before a run, this leads it through ClearAddressablesCache, a state that the ordinary
// courses here do not have.
constexpr char clearingTheCache[] = R"({"client": {"clear_addressables_cache": true}})";

// A way into a state: from this script, with the messenger opened on entering another.
struct Way {
    State state;
    Script script = Script::LaterRun();
    // Names an earlier state than the one to be reached: opened in MigratingGameData, the
    // messenger stops the run later, in WaitingForMessengerClosedBeforeFunnel.
    std::optional<State> messengerOpensIn;
};

// Replaces the answer to one step, so that the run leaves its usual course there. This works only
// if the script gets as far as that step, which is why the failure in PrepareToLaunchFunnel is
// built on FirstRun.
Way Failing(State state, Step step, Msg answer, const Script& script = Script::LaterRun()) {
    return {state, script.With(step, std::move(answer))};
}

// Also the list of states that accept a restart: the test below holds it against the table, so a
// state that gains or loses its rule for Restart needs its entry changed here. The funnel states
// start from FirstRun because a later run goes through FunnelNotRequired instead.
std::vector<Way> WaysIntoStatesThatRestart() {
    return {
        {State::ScenarioStarting},
        {State::AudioDatabaseInitializing},
        {State::VersionChecking},
        {State::CheckingVentrelCache},
        {State::GettingCurrentVentrel},
        {State::FetchingServerUser},
        {State::UpdatingConfigAfterUserFetching},
        {State::SettingUpAudioConfig},
        {State::ClearAddressablesCache},
        {State::LoadAddressablesConfigs},
        {State::MigratingGameData},
        {State::LoadingWebGlGameConfig},
        {State::AwaitingJingleInStartScene},
        {State::FunnelNotRequired},
        {State::PreparingToLaunchTileCatalog},
        {State::AwaitCloudSquidexRootDirectoryHandling},
        {State::PreparingAudioSystem},
        {State::InitDifficultyOfAllGames},
        {State::WaitingForJingleCompletedBeforeGameIterator},
        {State::GameIteratorStarting},
        {State::GameIteratorStarted},
        {State::PreparingToLaunchFunnel, Script::FirstRun()},
        {State::InFunnel, Script::FirstRun()},
        {.state = State::WaitingForMessengerClosedBeforeFunnel, .messengerOpensIn = State::MigratingGameData},
        {.state = State::WaitingForMessengerClosedBeforeGameIterator, .messengerOpensIn = State::PreparingAudioSystem},
        Failing(State::VersionNotSupported, Step::CheckVersionSupported, Msg::versionCheckNotSupported()),
        Failing(State::LoadingWebGLGameConfigCancelled, Step::LoadWebGlGameConfig, Msg::loadingWebGLGameConfigCanceled()),
        Failing(State::LoadingAddressablesConfigsFailed, Step::LoadAddressablesConfigs, Msg::loadingAddressablesConfigsFailed()),
        Failing(State::AssertionFailed, Step::LoadClientConfigData, Msg::assertFail()),
        Failing(State::CheckingJingleFailed, Step::CheckJingleInStartScene, Msg::checkingJingleFailed()),
        Failing(State::PreparingToLaunchFunnelCanceled, Step::PrepareToLaunchFunnel, Msg::preparingToLaunchFunnelCanceled(),
                Script::FirstRun()),
        Failing(State::ClientConfigDataLoadingCancelled, Step::LoadClientConfigData, Msg::clientConfigDataLoadingCancelled()),
        Failing(State::CloudSquidexRootDirectoryHandlingError, Step::AwaitCloudSquidexRootDirectoryHandling,
                Msg::cloudSquidexRootDirectoryHandlingError()),
        Failing(State::CloudSquidexRootDirectoryHandlingCanceled, Step::AwaitCloudSquidexRootDirectoryHandling,
                Msg::cloudSquidexRootDirectoryHandlingCanceled()),
    };
}

// Sends messengerOpened from inside StateChanged, that is, after the new state is stored and
// before its commands go out. With no state given, the comparison with the empty optional is false
// for any kind and the listener does nothing. It holds the run by reference, so the subscription
// must end before the run does.
Subscription OpenMessengerIn(TestRun& run, std::optional<State> state) {
    return run.app.loop.StateChanged.Subscribe([&run, state](const AppModel&, const AppModel& entered, const Msg&) {
        if (entered.Kind() == state) run.msgs.messengerOpened();
    });
}

}

// The four runs differ in whether the configuration has to be generated, in how far the account
// part gets and in whether the funnel is shown.
TEST(StartUp, PassesItsStatesInOrder) {
    const Script later = Script::LaterRun();
    const struct {
        const char* name;
        Script script;
        bool configIsStored;
        Lines account, onboarding;
    } runs[] = {
        {"first", Script::FirstRun(), false, {}, funnel},
        {"later", later, true, Joined({gettingAccount, fetchingUser, applyingExperiments}), noFunnel},
        {"signed out", later.With(Step::GetCurrentVentrel, Msg::miroskVentrelReceived({})), true, gettingAccount, noFunnel},
        {"no user", later.With(Step::FetchServerUser, Msg::serverUserFetchFail()), true, Joined({gettingAccount, fetchingUser}),
         noFunnel},
    };
    for (const auto& expected : runs) {
        SCOPED_TRACE(expected.name);
        TestRun run(expected.script);
        // Must be stored before start-up begins, so that LoadRemoteConfig finds it. Without it the
        // run generates one and counts as a first launch.
        if (expected.configIsStored) ASSERT_TRUE(ConfigService(Language::Rus).GenerateDefault());
        ASSERT_TRUE(run.StartsUp());
        EXPECT_EQ(Course(run), Joined({upToTheConfig, expected.configIsStored ? Lines() : generating, upToTheDeepLink,
                                       upToTheAccount, expected.account, content, expected.onboarding, catalog}));
        EXPECT_EQ(run.global.FirstLaunch, !expected.configIsStored);
        // A dropped message changes no state and would not show in the course, so it is looked for
        // separately.
        EXPECT_EQ(run.log.Count("Unhandled"), 0);
    }
}

// Gives some steps unusual answers and then looks for them in the global model and in the commands
// of later steps.
TEST(StartUp, HandsWhatItLearnsToTheLaterSteps) {
    User user = Script::ParentUser();
    user.Experiments->Flags = R"({"songs": true})";
    TestRun run(Script::LaterRun()
                    .With(Step::CheckIsLaunchAfterUpdate, Msg::launchAfterUpdateChecked(true, "0.9"))
                    .With(Step::FetchLanguage, Msg::languageFetched(Language::Eng))
                    .With(Step::FetchServerUser, Msg::serverUserFetchSuccess(user)));
    ASSERT_TRUE(run.StartsUp());

    // A launch after an update adds SetVentrelCache to this transition; upToTheConfig has the
    // ordinary one without it.
    EXPECT_THAT(Course(run), testing::Contains("FetchingGuid: FetchGuid, HandelLaunchAfterUpdateFlag, SetVentrelCache"));
    EXPECT_EQ(run.global.LastLaunchedVersion, "0.9");
    EXPECT_EQ(run.global.Guid, "scripted-device");
    EXPECT_TRUE(run.global.IsVersionSupported);
    EXPECT_EQ(run.Last<Cmd::InitializeLocalizationSystem>().language, Language::Eng);
    EXPECT_EQ(run.Last<Cmd::PrepareAudioSystem>().language, Language::Eng);
    EXPECT_EQ(run.global.RemoteConfig->RawClientCfg.FindPath("..months[0]")->AsText(), "January");
    EXPECT_EQ(run.Last<Cmd::HandleVentrelChanged>().ventrel, Script::ParentAccount());
    EXPECT_EQ(run.Last<Cmd::AnalyticsUpdateMiroskId>().miroskId, 42);
    EXPECT_TRUE(run.Last<Cmd::SetFeatureFlags>().featureFlagsData.Flags["songs"].AsBool());

    // A later run has no funnel, so the last queue is the one that came with AppInitializing. Its
    // size is asserted first because it is indexed next: of the 18 commands, the sixteenth carries
    // a message.
    const std::vector<Cmd>& queue = run.Last<Cmd::ApplyQueueWithPauseBetween>().queue;
    ASSERT_EQ(queue.size(), 18u);
    EXPECT_TRUE(queue[15].Is<Cmd::SendMessage>());
}

TEST(StartUp, RestartsFromEachStateThatAcceptsIt) {
    std::set<State> restartable{State::TokenDropsLimitError}; // reached only after restarts
    for (const Way& way : WaysIntoStatesThatRestart()) {
        TestRun run(way.script);
        // Without this the run would pass the state by and StartsUpTo would fail.
        if (way.state == State::ClearAddressablesCache) RealmDatabase::SaveAbTest(clearingTheCache);
        Subscription messenger = OpenMessengerIn(run, way.messengerOpensIn);
        ASSERT_TRUE(run.StartsUpTo(way.state)) << "stuck in " << run.app.loop.Model().Name();
        SCOPED_TRACE(run.app.loop.Model().Name());
        restartable.insert(way.state);

        // Copied before the restart, because the new run works with another one: this copy must
        // end up cancelled, while the one handed to the new run's PrepareAudioSystem must not.
        const Cancellation endingRun = *run.global.LoadingCts;
        // Read now, as the second run may change it. It decides whether the expected course
        // contains the funnel.
        const bool onboarded = run.global.IsOnboardingFinishedAlready;
        const std::size_t linesBefore = run.log.Lines().size();
        // The second run passes MigratingGameData and PreparingAudioSystem again; a listener still
        // active would open the messenger once more and hold it up.
        messenger.End();
        // A script from Failing would break the second run at the same step. The answers of a
        // first run also bring no account, so the expected course has no account part.
        run.app.script = Script::FirstRun();
        run.msgs.restart();
        ASSERT_TRUE(run.ReachesCatalog());

        Lines course = Course(run, linesBefore);
        // The setting saved for one of the ways still holds after the restart, so that run passes
        // this state a second time. Taking the line out lets one expected course serve all the
        // ways.
        std::erase(course, "ClearAddressablesCache: ClearAddressablesCache");
        EXPECT_EQ(course, Joined({restarting, upToTheAccount, content, onboarded ? noFunnel : funnel, catalog}));
        EXPECT_TRUE(endingRun.Cancelled());
        EXPECT_FALSE(run.Last<Cmd::PrepareAudioSystem>().cts.Cancelled());
        EXPECT_FALSE(run.global.CurrentVentrel.Exists);
    }
    // Checks both directions over all the states: one that accepts Restart but has no way above
    // fails, and so does one with a way that the table does not let restart.
    for (int state = 0; state < AppModel::caseCount; state++)
        EXPECT_EQ(AppRules().WaitsFor(State(state), Msg::Case::Restart), restartable.contains(State(state))) << state;
}

TEST(StartUp, WaitsWhileTheMessengerIsOpen) {
    for (const Way& way : WaysIntoStatesThatRestart()) {
        if (!way.messengerOpensIn) continue;
        TestRun run;
        const Subscription messenger = OpenMessengerIn(run, way.messengerOpensIn);
        // Start-up cannot finish, because the loop stands in the waiting state until
        // messengerClosed is sent below.
        EXPECT_FALSE(run.StartsUp());
        EXPECT_EQ(run.app.loop.Model().Kind(), way.state);
        run.msgs.messengerClosed();
        EXPECT_TRUE(run.ReachesCatalog());
    }
}

TEST(StartUp, SkipsTheDifficultiesOnceBothMapsAreKnown) {
    TestRun run;
    // Sent before start-up begins, with default-constructed maps: what counts is that they were
    // delivered, not what they hold.
    run.msgs.updateGamesDifficulty(TextMap(), DifficultyByAge());
    ASSERT_TRUE(run.StartsUp());
    EXPECT_EQ(run.log.Count("=> InitDifficultyOfAllGames"), 0);
}

TEST(StartUp, HandlesTheCatalogsAssetsOnceInEachRun) {
    TestRun run;
    // Counts by tag, since the other batches of assets travel in the same command.
    const auto batches = [&] {
        return std::ranges::count_if(run.commands, [](const Cmd& command) {
            const auto* batch = command.As<Cmd::HandleLocalAssetsAndForget>();
            return batch && batch->tag == "ASSETS_TO_LAUNCH_CATALOG";
        });
    };
    ASSERT_TRUE(run.StartsUp());
    // This message must not lead to a second batch within the run.
    run.msgs.tileCatalogInitialized();
    EXPECT_EQ(batches(), 1);
    EXPECT_THAT(run.Last<Cmd::HandleLocalAssetsAndForget>().assetInfos,
                testing::ElementsAre(testing::Field(&AssetInfo::AssetFolderName, "games-urls"),
                                     testing::Field(&AssetInfo::AssetFolderName, "game-wrapper")));

    // The flag lasts until the next restart, which clears it. The new run hands out a batch of its
    // own, so the count goes from 1 to 2.
    run.msgs.setRestartOnAppFocus();
    EXPECT_TRUE(run.global.RestartOnGetFocus);
    run.msgs.restart();
    ASSERT_TRUE(run.ReachesCatalog());
    EXPECT_EQ(batches(), 2);
    EXPECT_FALSE(run.global.RestartOnGetFocus);
}

// The first callback is for a user that was found, the second for a failed fetch.
TEST(Funnel, SignInCallbacksMaySendAtOnce) {
    for (const bool found : {true, false}) {
        TestRun run(Script::FirstRun());
        ASSERT_TRUE(run.StartsUpTo(State::InFunnel));
        // With no callbacks the fetch must still bring the loop back to InFunnel, ready for the
        // second request below.
        run.msgs.fetchServerUserInFunnel(nullptr, nullptr);
        ASSERT_TRUE(run.Reaches(State::InFunnel)) << "callbacks may be absent";

        if (found) run.app.script = run.app.script.With(Step::FetchServerUser, Msg::serverUserFetchSuccess(Script::ParentUser()));
        // Sends from inside the callback. The loop must by then be in a state that accepts the
        // message; otherwise it would be dropped and the catalog not reached.
        const std::function<void()> finish = [&] { run.msgs.funnelSuccessCompleted(); };
        const std::function<void()> wrong = [] { ADD_FAILURE() << "the wrong callback"; };
        run.msgs.fetchServerUserInFunnel(found ? finish : wrong, found ? wrong : finish);
        EXPECT_TRUE(run.ReachesCatalog());
        EXPECT_EQ(run.global.User.Auth.Puid, found ? 42 : 0);
    }
}
