// The local web server, the web views and the page API.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void Services::BroadcastReinitializeMessage() {
    // NEUTRAL (web)
}

void ConnectWeb(AppManager&) {
    // NEUTRAL (web): to the pages, networking's ConnectionStatusChanged (app.Hold) and shortcuts.OnMakeShortcutResultReceived;
    // from them, OnTileCatalogInitialized to msgs().tileCatalogInitialized
}

}
