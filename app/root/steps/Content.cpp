// Packaged content, asset catalogs and the list of web games.
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/root/steps/Steps.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

Task<> HandleLocalAssetsAndForget(AppManager& app, Cmd::HandleLocalAssetsAndForget command) {
    CrashlyticsEventsHandler::LogCheckpoint("Cmd_HandleLocalAssetsAndForget " + command.tag);
    app.services->webContent.localAssets.HandleListAssets(command.assetInfos);
    // Only the first list is a step of its own. For the others the loop may be elsewhere a frame later.
    if (app.services->loop.Model().Is<AppModel::LocalAssetsHandling>()) co_await NextFrame();
    app.msgs().localAssetsStartHandle(command.tag);
}

// An experiment may have named another host meanwhile. Nothing is packaged for that one, so nothing is missing.
Task<> AwaitCloudSquidexRootDirectoryHandling(AppManager& app) {
    LocalAssetsHandler& assets = app.services->webContent.localAssets;
    co_await assets.FirstListHandled();
    if (assets.GetStateFor(assets.CLOUD_SQUIDEX_ROOT_DIRECTORY().AssetFolderName) == AssetsHandleState::Error)
        app.msgs().cloudSquidexRootDirectoryHandlingError();
    else app.msgs().cloudSquidexRootDirectoryHandlingSuccess();
}

Task<> PrepareCatalog(AppManager& app) {
    constexpr int timeoutSec = 5;
    if (co_await FirstOf(app, app.services->webContent.localAssets.HandleGamesArchives(), Seconds(timeoutSec)) != 0)
        DebugTarv::Log(DebugTag::Client, Format("[AppCommandsHandler.PrepareCatalog] timeout after {0} seconds", timeoutSec));
    app.msgs().catalogPrepared();
}

void ClearAddressablesCache(AppManager& app) {
    app.services->hosting.addressables.ClearCache();
    app.msgs().addressablesCacheCleared();
}

Task<> LoadAddressablesConfigs(AppManager& app, Cmd::LoadAddressablesConfigs command) {
    if (co_await app.services->hosting.addressables.LoadCatalogs(command.addressablesConfigsUrls))
        app.msgs().addressablesConfigsLoaded();
    else app.msgs().loadingAddressablesConfigsFailed();
}

Task<> LoadWebGlGameConfig(AppManager& app) {
    Services& services = *app.services;
    try {
        co_await WebGlGameConfigLoader::Load(&services.content, services.config.Config()->Client.WebGlGamesUrl.value_or(""));
    } catch (const std::exception&) {
        const Exception error = Exception::From(std::current_exception());
        DebugTarv::LogErrorFormat(DebugTag::Critical,
                                  "[AppCommandsHandler.LoadWebGlGameConfig] catch exception : {0} with message: {1}.", error,
                                  error.Message());
        co_return app.msgs().loadingWebGLGameConfigCanceled();
    }
    app.msgs().webGLGameConfigLoaded();
}

}

Task<bool> HandleLocalAssetsAndAwait(AppManager& app, std::vector<AssetInfo> assetInfos, Cancellation cts) {
    co_return co_await Unless(cts, app.services->webContent.localAssets.HandleListAssets(std::move(assetInfos)));
}

void ConnectContent(AppManager& app) {
    Services& services = *app.services;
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
