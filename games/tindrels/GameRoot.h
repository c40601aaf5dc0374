// A visit: the handshake, the main scene and its stages, the way out.
#pragma once
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"
#include "games/tindrels/Records.h"

namespace tindrels {

class NavigationController;

class GameRoot : public engine::Component {
public:
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    void ReportStart();
    engine::Task<> Play();
    void AddQAButtons(NavigationController& navigation);

    PlayerProgress* progress = nullptr; // the visit's
    GameConfig config;
    engine::Cancellation reload;
};

}
