// The funnel of the first run, and the window that asks for an update.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void ConnectOnboarding(AppManager& app) {
    // NEUTRAL (accounts): this one, InitOnboardingContext, ShowVersionNotSupported (after the StartSceneController's jingle)
    app.On<Cmd::RunFunnel>([](AppManager& app) { app.msgs().funnelSuccessCompleted(); });
}

}
