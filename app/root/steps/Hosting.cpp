// The game-session loop, and the games that it starts.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

namespace {

void StartGameIterator(AppManager& app) {
    app.services->session.msgs.start();
    app.msgs().gameIteratorStarted();
}

// NEUTRAL (hosting): the GameIteratorManager takes the place of this, and of the two subscriptions below
void LeadToCatalog(Services& services, const mvu::Cmd& command) {
    if (command.Is<mvu::Cmd::HandleForceRunGameCommand>()) services.loop.msgs.runningGameDeepLinkHandled();
    if (command.Is<mvu::Cmd::RotateToCatalog>() || command.Is<mvu::Cmd::HandleForceRunGameCommand>())
        services.session.msgs.rotatingForCatalogCompleted(services.networking.ConnectionStatusManager().Status());
    if (command.Is<mvu::Cmd::ShowCatalog>()) services.scenes.SimpleLoadSceneAsync(GameScene::CindralTileCatalog);
}

}

void ConnectHosting(AppManager& app) {
    Services& services = *app.services;
    app.On<Cmd::StartGameIterator>(StartGameIterator);
    services.session.OnCommand.Subscribe(app,
                                         [&](const mvu::Cmd& command, const mvu::Msgs&) { LeadToCatalog(services, command); });
    app.Restarting.Subscribe(app, [&] { services.session.msgs.fullRestart(); });
}

}
