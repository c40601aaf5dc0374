// Who is signed in, and the play-time limit.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

namespace {

void HandleVentrelChanged(AppManager& app, Cmd::HandleVentrelChanged command) {
    const AMCurrentVentrel& account = command.ventrel;
    BackendService& backend = app.services->backend.value();
    // NEUTRAL (accounts): CreateBearer unless the module is the fake one
    backend.SetAuthToken(account.Exists ? AuthToken::CreateFake(account.Token.value_or(""), backend.AppId()) : AuthToken());
    backend.SetPuid(account.Uid);
}

}

void ConnectAccounts(AppManager& app) {
    app.On<Cmd::HandleVentrelChanged>(HandleVentrelChanged);

    // NEUTRAL (accounts): these two, InitializeMiroskAuth, SendMiroskAuthStatus, InitializeTimer, Show- and HideTimerWidget
    // (also on app.Restarting), HandleMiroskLogoutServer
    app.On<Cmd::GetCurrentVentrel>([](AppManager& app) { app.msgs().miroskVentrelReceived(AMCurrentVentrel::CreateDefault()); });
    app.On<Cmd::DropAmToken>([](AppManager& app) { app.msgs().miroskTokenDropped(false); });
}

}
