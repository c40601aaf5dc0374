// Deep links and shortcuts.
#include "app/root/steps/Steps.h"

namespace app {

namespace {

void HandleDeepLink(AppManager& app) {
    app.services->deepLinks.HandleDeepLink();
    app.services->deepLinks.SubscribeOnDeepLink();
    app.msgs().deepLinkHandled();
}

}

void ConnectLinks(AppManager& app) {
    app.On<Cmd::HandleDeepLink>(HandleDeepLink);
    // Each run subscribes again in HandleDeepLink, so the restart has to take the old subscription
    // off first, or links would arrive twice.
    app.Restarting.Subscribe(app, [&app] { app.services->deepLinks.UnsubscribeOnDeepLink(); });
}

}
