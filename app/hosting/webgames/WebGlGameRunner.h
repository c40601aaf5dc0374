// Starts a web game: loads the scene with the web view while the game's files are made ready, then shows its page there.
#pragma once
#include "app/hosting/GameRunner.h"
#include "app/hosting/GameSession.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/base/DateTime.h"

namespace app {

class WebGlGameWebViewController;

namespace WebGlGameAnalytic {
inline engine::Event<const std::string&, const common::EventParameters&> Event;
}

class WebGlGameRunner : public GameRunner {
public:
    // A game that another web game starts takes over that one's view.
    WebGlGameRunner(GameHosting& hosting, GameSession session, bool fromGame)
        : GameRunner(hosting), session(std::move(session)), fromGame(fromGame) {}

private:
    engine::Task<> Run() override;
    void OnLeft() override;
    void Abandon() override;
    engine::Task<> LoadScene();

    const GameSession session;
    const bool fromGame;
    const engine::DateTime beginLoadTime = engine::DateTime::UtcNow();
    engine::Ref<WebGlGameWebViewController> view;
    bool filesAreReady = false;
};

}
