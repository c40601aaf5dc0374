/*
 * Tests the loop itself rather than its table: the order in which nested messages and commands are
 * handled, what happens to a message that the state does not accept, and how start-up goes on when
 * a listener throws or an executor fails or is ended. Some tests drive a bare AppUpdater and
 * answer by hand, to control what is sent inside a command; the others use a scripted TestRun.
 */
#include "app/loop/testing/TestRun.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using State = AppModel::Case;
using Step = Cmd::Case;
using testing::ElementsAre;

namespace {

struct UnreadableAssets : ILocalAssets {
    std::vector<AssetInfo> GetAssetsForHandling() const override { throw std::runtime_error("no such folder"); }
    AssetInfo WebGLGameWrapperAssetInfo() const override { return {"wrapper", "", true}; }
    AssetInfo StaticDataGamesUrlsAssetInfo() const override { return {"urls", "", false}; }
};

}

TEST(AppUpdater, AnAnswerInsideACommandIsHandledBeforeTheNextCommand) {
    const UnreadableAssets assets;
    AppUpdater loop(assets);
    // Brings the loop to AppInitializing before anything listens, so these steps stay out of the
    // recorded events.
    loop.msgs.initializeSecrets();
    loop.msgs.secretsInitialized();

    std::vector<std::string> events;
    const Subscription states = loop.StateChanged.Subscribe([&](const AppModel& before, const AppModel& after, const Msg& msg) {
        events.push_back(Format("{0} to {1} by {2}", before.Name(), after.Name(), msg.Name()));
    });
    const Subscription commands = loop.CommandSent.Subscribe([&](const Cmd& command) {
        events.push_back(Format("{0} in {1}", command.Name(), loop.Model().Name()));
        // Answers while InitializeMainSender is still to come. The nested transition hands out
        // CheckIsLaunchAfterUpdate first, so InitializeMainSender goes out when the state has
        // already changed.
        if (command.Is<Cmd::InitializeBackendService>()) loop.msgs.backendServiceInitialized();
    });
    loop.msgs.Send(Msg::appInitialized());
    // Changes no state, hence a command among the events but no transition.
    loop.msgs.reinitializeMeta();

    EXPECT_THAT(events, ElementsAre("AppInitializing to InitializeBackendService by AppInitialized",
                                    "InitializeBackendService in InitializeBackendService",
                                    "InitializeBackendService to CheckingIsLaunchAfterUpdate by BackendServiceInitialized",
                                    "CheckIsLaunchAfterUpdate in CheckingIsLaunchAfterUpdate",
                                    "InitializeMainSender in CheckingIsLaunchAfterUpdate",
                                    "InitializeMeta in CheckingIsLaunchAfterUpdate"));
}

TEST(AppUpdater, LogsAndDropsWhatTheStateDoesNotAccept) {
    TestRun run;
    run.msgs.restart();
    EXPECT_TRUE(run.app.loop.Model().Is<AppModel::None>());
    EXPECT_TRUE(run.commands.empty());
    EXPECT_EQ(run.log.Count("[AppUpdater.Update]: Unhandled message Headers.App.mvu.Msg+Restart in state "
                            "Headers.App.mvu.AppModel+None"),
              1);
    // A dropped message is traced as well, with the same state on both sides and an empty command
    // list.
    EXPECT_EQ(run.log.Lines().back(), "AppUpdater: None received Restart => None with cmds ");
}

TEST(AppUpdater, GoesOnWithNeutralRepliesWhenListenersThrow) {
    TestLog log;
    const UnreadableAssets assets;
    AppUpdater loop(assets);
    loop.msgs.initializeSecrets();
    loop.msgs.secretsInitialized();

    const Subscription states = loop.StateChanged.Subscribe([](auto&&...) { throw std::runtime_error("no report"); });
    const Subscription commands = loop.CommandSent.Subscribe([&](const Cmd& command) {
        // This command and the next three are answered before the listener throws. The loop has
        // moved on by then, so AnswerForFailed holds the neutral reply back; the others throw
        // unanswered.
        if (command.Is<Cmd::LoadAddressablesConfigs>()) loop.msgs.addressablesConfigsLoaded();
        if (command.Is<Cmd::LoadWebGlGameConfig>()) loop.msgs.webGLGameConfigLoaded();
        if (command.Is<Cmd::ApplyQueueWithPauseBetween>()) loop.msgs.funnelSuccessCompleted();
        if (command.Is<Cmd::AwaitCloudSquidexRootDirectoryHandling>()) loop.msgs.cloudSquidexRootDirectoryHandlingSuccess();
        throw std::runtime_error("broken");
    });
    const common::LogRecorder lines;
    // The rest of start-up runs nested inside this one synchronous call, without a frame being
    // played.
    loop.msgs.Send(Msg::appInitialized());

    EXPECT_EQ(loop.Model().Name(), "GameIteratorStarted") << "even without any configuration";
    EXPECT_EQ(lines.Count("Unhandled"), 0) << "a step that had answered gets no second answer";
    EXPECT_FALSE(log.TakeFaults().empty());
}

TEST(AppUpdater, NoFailingStepLeavesStartUpWaiting) {
    // The steps that start-up cannot do without, each with the state in which their failure stops
    // it.
    const std::map<Step, State> vital = {
        {Step::InitializeSecrets, State::SecretsInitializeFailed},
        {Step::RunFunnel, State::AssertionFailed},
    };
    for (const auto& [step, stop] : vital) {
        TestRun run(Script::FirstRun());
        run.app.script.failing = {step};
        EXPECT_FALSE(run.StartsUp());
        EXPECT_EQ(run.app.loop.Model().Kind(), stop) << run.app.loop.Model().Name();
        EXPECT_EQ(run.engine.TakeFaults().size(), 1u);
    }

    TestRun run(Script::FirstRun());
    // The other steps all fail in the same run, and start-up must still get through, also after
    // the restart that drops the token.
    for (int step = 0; step < Cmd::caseCount; step++)
        if (!vital.contains(Step(step))) run.app.script.failing.insert(Step(step));
    EXPECT_TRUE(run.StartsUp()) << run.app.loop.Model().Name();
    run.msgs.forceDropMiroskTokenAndRestart();
    EXPECT_TRUE(run.ReachesCatalog()) << run.app.loop.Model().Name();
    EXPECT_FALSE(run.engine.TakeFaults().empty());
}

TEST(AppUpdater, AStepWhoseExecutorIsEndedGetsItsNeutralReply) {
    TestRun run;
    ASSERT_TRUE(run.StartsUpTo(State::PreparingAudioSystem));
    const Completion<> execution;
    run.app.loop.Supervise(run.commands.back(), execution);
    // Ended, not failed: Supervise waits a frame, finds the model unchanged and sends the neutral
    // reply.
    execution.Cancel();
    EXPECT_TRUE(run.ReachesCatalog());
}

TEST(AppUpdater, AFunnelThatFailsAfterItWasLeftDoesNotStopTheApp) {
    TestRun run(Script::FirstRun());
    ASSERT_TRUE(run.StartsUpTo(State::InFunnel));
    const Completion<> funnel;
    // Belongs to the first run. When it fails, the restarted loop is in the funnel again, so the
    // state alone would let the reply through; the changed restart count keeps it back.
    run.app.loop.Supervise(Cmd::runFunnel(), funnel);
    run.msgs.restart();
    ASSERT_TRUE(run.engine.WaitUntil([&] { return run.app.loop.Model().Is<AppModel::InFunnel>(); }));
    funnel.Fail(std::make_exception_ptr(std::runtime_error("its scene is gone")));
    run.engine.Play(0.1f);
    EXPECT_EQ(run.app.loop.Model().Name(), "InFunnel");
    // The late failure is still logged, though it gets no reply.
    EXPECT_EQ(run.engine.TakeFaults().size(), 1u);
}
