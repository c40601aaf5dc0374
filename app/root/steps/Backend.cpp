// The back-end client, and start-up's questions to the back end.
#include "app/backend/RequestTracker.h"
#include "app/root/steps/Steps.h"
#include "common/settings/AdminData.h"

using namespace engine;

namespace app {

namespace {

// Needs InitializeBackendService to have run: before that there is no client, and value() throws.
BackendService& Backend(AppManager& app) {
    return app.services->backend.value();
}

void InitializeBackendService(AppManager& app) {
    Services& services = *app.services;
    // Set before the client exists, so that no answer it brings can meet the other setting.
    services.responseApplier.takesUsersLanguage = false;
    services.backend.emplace(BackendOptions{.host = ApiHost(!common::AdminData::IS_DEV)},
                             SendingServices{services.serverLog, services.networking, services.analytics},
                             services.responseApplier, services.backendRecords);
    app.msgs().backendServiceInitialized();
}

// Only an answer that says no leads to versionCheckNotSupported. Silence counts as supported, so a
// device without a network can still start.
Task<> CheckVersionSupported(AppManager& app) {
    const bool answered = co_await app.services->patience.Await(Backend(app).CheckVersionSupported());
    co_await NextFrame();
    if (app.services->loop.Model().Is<AppModel::VersionNotSupported>()) co_return; // the answer itself has led there
    if (!answered || Backend(app).IsVersionSupported()) app.msgs().versionCheckSupported();
    else app.msgs().versionCheckNotSupported();
}

// A parent who signs in waits as long as it takes. A start goes on without: a late answer reaches the app all the same.
template <class Answer> Task<std::optional<Answer>> InTime(AppManager& app, Task<Answer> request) {
    // Judged anew at each call. FetchServerUser calls this twice, so if the loop has left
    // FetchingServerUser by the second call, the experiments are awaited without a limit.
    const bool isStart = app.services->loop.Model().Is<AppModel::FetchingServerUser>();
    if (isStart && !co_await app.services->patience.Await(Task<>(request))) co_return std::nullopt;
    // During a start the request is done by now, and this only takes its answer. Otherwise this is
    // the one wait, and it has no limit.
    co_return co_await request;
}

Task<> FetchServerUser(AppManager& app) {
    using enum CreateServerUserFlowV2::FlowResult;
    const auto answer = co_await InTime(app, Backend(app).FetchServerUserV2(NameOf(app.global().Language())));
    // No answer in time is treated like a network error, which ends in serverUserFetchFail below.
    const auto fetched = answer.value_or(CreateServerUserFlowV2::Answer{ErrorNetwork});
    // A refused account ends the step here, before the experiments are asked for. Other failures
    // still ask for them.
    if (fetched.result == ErrorUnauthorized) co_return app.msgs().forceDropMiroskTokenAndRestart();
    const auto experiments = co_await InTime(app, Backend(app).FetchExperiments());
    // Runs before the messages below, which let the loop go on. With no experiments, or an empty
    // ab, the stored answer is left alone.
    if (experiments && !IsNullOrEmpty(experiments->ab)) app.services->config.Migrator().MigrateStoredAnswer();
    if (fetched.result == Success) app.msgs().serverUserFetchSuccess(User::CreateFrom(fetched.user));
    else app.msgs().serverUserFetchFail();
}

}

void ConnectBackend(AppManager& app) {
    app.On<Cmd::InitializeBackendService>(InitializeBackendService);
    app.On<Cmd::InitializeMainSender>([](AppManager& app) { Backend(app).AddResponseHandler(*RequestTracker::Instance); });
    app.On<Cmd::CheckVersionSupported>(CheckVersionSupported);
    app.On<Cmd::FetchServerUser>(FetchServerUser);
    app.On<Cmd::CancelAllCommands>([](AppManager& app) { Backend(app).CancelAllCommands(); });

    // Both must hold: with the assets complete but one request pending, the condition is still
    // false. It is worked out at each call, and RequestTracker hears of responses only once
    // InitializeMainSender has added it to the client.
    app.services->scenes.GlobalWaitCondition = [&bundles = app.services->bundles] {
        return bundles.AllAssetsDownloaded() && !RequestTracker::Instance->HasPendingRequests();
    };
}

}
