// Packaged content, asset catalogs and the list of web games.
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/root/steps/Steps.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Starts on the list without waiting for it, so localAssetsStartHandle means begun, not finished.
// Whoever needs the result waits for FirstListHandled or uses HandleLocalAssetsAndAwait.
Task<> HandleLocalAssetsAndForget(AppManager& app, Cmd::HandleLocalAssetsAndForget command) {
    CrashlyticsEventsHandler::LogCheckpoint("Cmd_HandleLocalAssetsAndForget " + command.tag);
    app.services->webContent.localAssets.HandleListAssets(command.assetInfos);
    // Only the first list is a step of its own. For the others the loop may be elsewhere a frame later.
    if (app.services->loop.Model().Is<AppModel::LocalAssetsHandling>()) co_await NextFrame();
    app.msgs().localAssetsStartHandle(command.tag);
}

// What could not be unpacked, perhaps for a full disk, is in the log by now. The games and the catalog do without it.
Task<> AwaitCloudSquidexRootDirectoryHandling(AppManager& app) {
    // Has no time limit and covers the first list only. Lists handed over later do not hold up the
    // start here.
    co_await app.services->webContent.localAssets.FirstListHandled();
    app.msgs().cloudSquidexRootDirectoryHandlingSuccess();
}

Task<> PrepareCatalog(AppManager& app) {
    constexpr int timeoutSec = 5;
    // FirstOf gives the index of what came first: 0 is the archives, anything else the five
    // seconds. The catalog is reported as prepared in both cases, so unpacking can delay a start
    // by about five seconds at most.
    if (co_await FirstOf(app, app.services->webContent.localAssets.HandleGamesArchives(), Seconds(timeoutSec)) != 0)
        DebugTarv::Log(DebugTag::Client, Format("[AppCommandsHandler.PrepareCatalog] timeout after {0} seconds", timeoutSec));
    app.msgs().catalogPrepared();
}

void ClearAddressablesCache(AppManager& app) {
    app.services->hosting.addressables.ClearCache();
    app.msgs().addressablesCacheCleared();
}

Task<> LoadAddressablesConfigs(AppManager& app, Cmd::LoadAddressablesConfigs command) {
    // Whether the catalogs loaded is dropped here. The message follows a success, a failure and a
    // wait that ran out alike.
    const Task<bool> loading = app.services->hosting.addressables.LoadCatalogs(command.addressablesConfigsUrls);
    co_await app.services->patience.Await(Task<>(loading));
    app.msgs().addressablesConfigsLoaded();
}

Task<> LoadWebGlGameConfig(AppManager& app) {
    Services& services = *app.services;
    // A copy owned by this coroutine, so it lasts through the wait even if the configuration is
    // replaced meanwhile. A missing address is passed on as an empty text.
    const std::string url = services.config.Config()->Client.WebGlGamesUrl.value_or("");
    co_await services.patience.Await(WebGlGameConfigLoader::Load(&services.content, url));
    app.msgs().webGLGameConfigLoaded();
}

}

// The waiting counterpart of HandleLocalAssetsAndForget, which a cancellation can cut short. The
// list and the cancellation are taken by value, as the coroutine may go on after the caller's own
// are gone.
Task<bool> HandleLocalAssetsAndAwait(AppManager& app, std::vector<AssetInfo> assetInfos, Cancellation cts) {
    co_return co_await Unless(cts, app.services->webContent.localAssets.HandleListAssets(std::move(assetInfos)));
}

void ConnectContent(AppManager& app) {
    Services& services = *app.services;
    // Must be set before LoadClientConfigData begins its load, as clientConfigs reaches the
    // wrapper through this function. PrepareToLaunchFunnel calls the wrapper directly.
    services.clientConfigs.LoadWrapperContent = [&] { return services.hosting.wrapper.LoadWrapperContent(); };
    app.Restarting.Subscribe(app, [&] { services.webContent.preFetcher.Restart(); });

    app.On<Cmd::HandleLocalAssetsAndForget>(HandleLocalAssetsAndForget);
    app.On<Cmd::AwaitCloudSquidexRootDirectoryHandling>(AwaitCloudSquidexRootDirectoryHandling);
    app.On<Cmd::PrepareCatalog>(PrepareCatalog);
    app.On<Cmd::ClearAddressablesCache>(ClearAddressablesCache);
    app.On<Cmd::LoadAddressablesConfigs>(LoadAddressablesConfigs);
    app.On<Cmd::LoadWebGlGameConfig>(LoadWebGlGameConfig);
}

}
