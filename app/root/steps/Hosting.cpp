// The game-session loop, and the games that it starts.
#include "app/root/steps/Steps.h"
#include "app/webserver/EmbeddedWebServerComponent.h"

using namespace engine;

namespace app {

namespace {

void StartGameIterator(AppManager& app) {
    app.services->session.msgs.start();
    app.msgs().gameIteratorStarted();
}

}

void ConnectHosting(AppManager& app) {
    GameHosting& hosting = app.services->hosting;
    hosting.Serve(app.services->pages);
    // Asked anew at each call, so the answer holds the statuses of that moment. The lambda keeps a
    // reference into app.services, which must therefore outlive its use by the server.
    EmbeddedWebServerComponent::Instance()->gameStatuses = [&] { return Ready(hosting.statuses.GetStatuses()); };
    app.On<Cmd::StartGameIterator>(StartGameIterator);
}

}
