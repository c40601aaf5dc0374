// The back-end client, and start-up's questions to the back end.
#include "app/backend/RequestTracker.h"
#include "app/root/steps/Steps.h"
#include "common/settings/AdminData.h"

using namespace engine;

namespace app {

namespace {

BackendService& Backend(AppManager& app) {
    return app.services->backend.value();
}

void InitializeBackendService(AppManager& app) {
    Services& services = *app.services;
    services.responseApplier.takesUsersLanguage = false;
    services.backend.emplace(BackendOptions{.host = ApiHost(!common::AdminData::IS_DEV)},
                             SendingServices{services.serverLog, services.networking, services.analytics},
                             services.responseApplier, services.backendRecords);
    app.msgs().backendServiceInitialized();
}

Task<> CheckVersionSupported(AppManager& app) {
    co_await Backend(app).CheckVersionSupported();
    co_await NextFrame();
    if (app.services->loop.Model().Is<AppModel::VersionNotSupported>()) co_return; // the answer itself has led there
    if (Backend(app).IsVersionSupported()) app.msgs().versionCheckSupported();
    else app.msgs().versionCheckNotSupported();
}

Task<> FetchServerUser(AppManager& app) {
    using enum CreateServerUserFlowV2::FlowResult;
    const auto fetched = co_await Backend(app).FetchServerUserV2(NameOf(app.global().Language()));
    if (fetched.result == ErrorUnauthorized) co_return app.msgs().forceDropMiroskTokenAndRestart();
    const auto experiments = co_await Backend(app).FetchExperiments();
    if (!IsNullOrEmpty(experiments.ab)) app.services->config.Migrator().MigrateStoredAnswer();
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

    app.services->scenes.GlobalWaitCondition = [&bundles = app.services->bundles] {
        return bundles.AllAssetsDownloaded() && !RequestTracker::Instance->HasPendingRequests();
    };
}

}
