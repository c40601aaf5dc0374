// The local web server, the web views and the page API.
#include "app/messages/services/SpecialServices.h"
#include "app/root/steps/Steps.h"
#include "app/webcontent/LocalAssetsHandler.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/WebViewBase.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace app {

namespace {

void Broadcast(const CindralMessage& message) {
    CindralMessagesBroadcaster::Instance().Broadcast(message);
}

// Everything is set before Start, so the first request already finds the page API, the cache and
// the key. The cache takes pages.connection from the services, so ConnectWeb has to fill that in
// first.
void StartServer(Services& services) {
    EmbeddedWebServerComponent& server = *EmbeddedWebServerComponent::Instance();
    server.pageApi = WebServerMessageHandler::Handle;
    server.cache.InjectDependencies(&services.content, services.pages.connection);
    server.cache.TrustRoot(LocalAssetsHandler::assetsCdnRoot);
    // An empty option leaves the server the key it already has.
    if (!services.options.pageKey.empty()) server.key = services.options.pageKey;
    // Port 0 lets the system pick a free port, so instances running at the same time do not
    // collide.
    if (!Engine::Current().options.live) server.port = 0; // tests and pictures run side by side
    server.Start();
}

}

void ConnectWeb(AppManager& app) {
    Services& services = *app.services;
    ConnectionStatusManager& connection = services.networking.ConnectionStatusManager();
    // Looked up at each call, since the backend is optional and may be filled in later; until then
    // callers get null.
    services.pages.backend = [&] { return services.backend ? &*services.backend : nullptr; };
    // These are plain pointers into app.services, so the pages must not use them once the services
    // are gone.
    services.pages.config = &services.config;
    services.pages.connection = &connection;
    services.pages.content = &services.content;
    StartServer(services);

    // This subscription names no owner, unlike those below, so what Subscribe returns is handed to
    // app.Hold.
    app.Hold(connection.ConnectionStatusChanged.Subscribe(
        [](GameConnectionStatus status, const std::string&) { Broadcast(SystemConnectionStatusChanged(NameOf(status))); }));
    services.shortcuts.OnMakeShortcutResultReceived.Subscribe(
        app, [](bool made, const std::string&) { Broadcast(SystemHomeIconCreatedResult(made)); });
    TileCatalogServiceSpecial::OnTileCatalogInitialized.Subscribe(app, [&] { app.msgs().tileCatalogInitialized(); });

    // Not at the start: a family that opens no page needs none of the web view's processes.
    if (Engine::Current().options.live)
        WebViewBase::BecomeAwake.Subscribe(
            app, [&](WebViewBase&) { app.object->FindBelow<CapablilitiWebViewController>()->LoadWebViewOnce(); });
}

}
