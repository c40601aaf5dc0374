// Hands what concerns everybody (a pause, a new user, a game's status) to every page, built-in game and listener in the app.
// Any thread may send; receivers are called on the main thread, and at once if that is the sender's.
#pragma once
#include "app/messages/Messages.h"
#include "engine/flow/Ref.h"

namespace app {

// Receivers are held by Ref, so whatever implements one of these is also an engine::Mortal, such as a component.
class IWebView {
public:
    virtual ~IWebView() = default;
    virtual void SendCindralMsg(const CindralMessage& message) = 0;
};

class IWebViewBase {
public:
    virtual ~IWebViewBase() = default;
    virtual void SendMsg(const std::string& json) = 0;
};

class IMessageHandler {
public:
    virtual ~IMessageHandler() = default;
    virtual void HandleCindralMsg(const CindralMessage& message) = 0;
};

class CindralMessagesBroadcaster {
public:
    struct TimerData {
        std::vector<std::string> activities;
        float progress = 0, totalTime = 0;
    };

    static CindralMessagesBroadcaster& Instance();

    // They are told in this order of kinds, each once, until they are destroyed.
    void AddWebView(engine::Ref<IWebView> view);
    void AddMessenger(engine::Ref<IWebViewBase> view);
    void AddMessageHandler(engine::Ref<IMessageHandler> handler);

    // A receiver that fails is logged, and the others still hear it.
    void Broadcast(const CindralMessage& message);

    void SendTimerTimerSet(const TimerData& data);
    void SendTimerTimerDisabled() { Broadcast(TimerTimerDisabledMessage()); }
    void SendCatalogShowExitAnimation() { Broadcast(CatalogShowExitAnimationMessage()); }
    void SendCatalogShowEnterAnimation() { Broadcast(CatalogShowEnterAnimationMessage()); }
    void SendDataLoaded(std::string key, std::optional<std::string> data) { Broadcast(SystemPrefsLoadedMessage(key, data)); }
    void SendCatalogGameStatusChanged(std::string id, engine::Json status) {
        Broadcast(CatalogGameStatusChangedMessage(id, status));
    }
    void SendCatalogFailDownloadingGame(std::string id) { Broadcast(CatalogFailDownloadingGameMessage(id)); }

    // These read the app's state, and so are for the main thread.
    static bool ShouldPause();
    void SyncGamePause() { Broadcast(PauseGameMessage(!ShouldPause())); }
    void BroadcastReinitializeMessage();

private:
    std::vector<engine::Ref<IWebView>> webViews;
    std::vector<engine::Ref<IWebViewBase>> messengers;
    std::vector<engine::Ref<IMessageHandler>> messageHandlers;
};

}
