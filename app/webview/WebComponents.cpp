#include "app/webview/WebComponents.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/api/ShareSheet.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "engine/scene/Components.h"

namespace app {

void AddWebComponents(engine::Components& components) {
    components.Add<CapablilitiWebViewController, EmbeddedWebServerComponent, MiroskMessengerInitializer,
                   MiroskMessengerWebViewBase, ShareSheet>();
}

}
