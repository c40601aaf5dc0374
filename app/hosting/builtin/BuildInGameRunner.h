// Starts a built-in game in a scope of its own, and joins its bridge to a message handler.
#pragma once
#include "app/hosting/GameRunner.h"
#include "app/hosting/GameSession.h"

namespace common {
class ICommonPopupProvider;
}

namespace app {

class InputMessageHandler;

class BuildInGameRunner : public GameRunner {
public:
    BuildInGameRunner(GameHosting& hosting, GameSession session);
    ~BuildInGameRunner() override;

private:
    engine::Task<> Run() override;
    void OnLeft() override;
    void ShowConnectionErrorPopup();

    const GameSession session;
    engine::Ref<InputMessageHandler> handler;
    engine::Ref<engine::Object> popupHolder;
    std::unique_ptr<common::ICommonPopupProvider> popups;
};

}
