// Deep links and shortcuts.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void ConnectLinks(AppManager& app) {
    DeepLinkManager& links = app.services->deepLinks;
    app.On<Cmd::HandleDeepLink>([&links](AppManager& app) {
        links.HandleDeepLink();
        links.SubscribeOnDeepLink();
        app.msgs().deepLinkHandled();
    });
    app.Restarting.Subscribe(app, [&links] { links.UnsubscribeOnDeepLink(); });
}

}
