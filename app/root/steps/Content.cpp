// Packaged content, asset catalogs and the list of web games.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void ConnectContent(AppManager& app) {
    // NEUTRAL (hosting): all of these, clientConfigs.LoadWrapperContent, WebBundlesPreFetcher's Restart on app.Restarting
    app.On<Cmd::HandleLocalAssetsAndForget>(
        [](AppManager& app, auto command) { app.msgs().localAssetsStartHandle(command.tag); });
    app.On<Cmd::ClearAddressablesCache>([](AppManager& app) { app.msgs().addressablesCacheCleared(); });
    app.On<Cmd::LoadAddressablesConfigs>([](AppManager& app) { app.msgs().addressablesConfigsLoaded(); });
    app.On<Cmd::LoadWebGlGameConfig>([](AppManager& app) { app.msgs().webGLGameConfigLoaded(); });
    app.On<Cmd::PrepareCatalog>([](AppManager& app) { app.msgs().catalogPrepared(); });
    app.On<Cmd::AwaitCloudSquidexRootDirectoryHandling>(
        [](AppManager& app) { app.msgs().cloudSquidexRootDirectoryHandlingSuccess(); });
}

}
