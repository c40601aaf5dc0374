// Starts an in-app game in a scope of its own and sees it to its end: back button, pause, win screen and analytics.
#pragma once
#include "app/hosting/GameRunner.h"
#include "app/hosting/minigames/MiniGameAnalyticHandler.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "common/scene/TouchLock.h"
#include "kit/minigame/MiniGameBase.h"

namespace app {

class MiniGameRunner : public GameRunner, public IMessageHandler {
public:
    static constexpr float winScreenSeconds = 3;

    MiniGameRunner(GameHosting& hosting, MiniGameType type) : GameRunner(hosting), type(type) {}

    void HandleCindralMsg(const CindralMessage& message) override;

private:
    engine::Task<> Run() override;
    void Begin();
    void GameEnded(const engine::Sprite& reward);
    void OnPressBack();
    void SetPaused(bool paused);

    const MiniGameType type;
    engine::Ref<kit::MiniGameBase> miniGame;
    std::optional<MiniGameAnalyticHandler> analytics;
    common::TouchLock::Token pauseLock;
    float scaleBeforePause = 1;
    bool ended = false;
};

}
