// The app's analytics vocabulary: it listens to the events of all rooms, and tells the hub under fixed names and keys.
// A handler runs on the thread that raised its source.
#pragma once
#include "app/analytics/ContentGameEvents.h"
#include "app/reminders/RemoteMessages.h"
#include "app/root/AppManager.h"
#include <set>

namespace app {

class CommandsQueue;

class AnalyticsEventsListner : public engine::Component {
public:
    AppManager* app = nullptr;
    ContentGameEvents contentGameEvents;
    // "Funnel", "OnCatalog", or the id of the web game.
    std::string CurrentScreen;

    void Created() override;
    void Update() override { Hub().Update(); }
    void FocusChanged(bool focused) override;
    void PauseChanged(bool paused) override { Hub().OnApplicationPause(paused); }
    void Quitting() override;

private:
    using Text = const std::string&;
    using Parameters = common::EventParameters;

    void ListenToTheLog();
    void ListenToStartUp();
    void ListenToTheDevice();
    void ListenToAccounts();
    void ListenToScreens();
    void ListenToLinks();
    void ListenToNotifications();
    void ListenToContent();
    void ListenToPages();
    void ListenToGames();
    void ListenToPacks();

    template <class... Arguments, class Handler> void On(engine::Event<Arguments...>& source, Handler handler) {
        source.Subscribe(*this, std::move(handler));
    }
    template <class... Arguments, class Handler> void On(engine::SharedEvent<Arguments...>& source, Handler handler) {
        app->Hold(source.Subscribe(std::move(handler)));
    }
    // For a source that speaks in names and parameters itself.
    template <class Source> void Forward(Source& source) {
        On(source, [this](Text name, const Parameters& parameters) { LogEvent(name, parameters); });
    }
    // A handler that logs the event with one parameter for each of its arguments, after the fixed ones.
    template <class... Keys> auto Logs(const char* name, Parameters fixed = {}, Keys... keys);

    void LogEvent(Text name, const Parameters& parameters = {}) const { Hub().LogEvent(name, parameters); }
    void SetUserProperty(Text name, engine::Json value) const { Hub().SetUserProperty(name, std::move(value)); }
    void SetUserId(std::int64_t id) const;
    void LogUserProperties() const;
    void OnUserUpdated() const;
    void OnSessionState(const mvu::Model& model);
    void OnConfigUpdated(const SharedRemoteConfig& config, Text reason) const;
    void OnCommandsQueueLoaded(const CommandsQueue& queue, int textLength, int rawCount) const;
    void OnPushMessage(const MessagesListener::MessageData& message);
    AnalyticsManager& Hub() const { return app->services->analyticsHub; }

    MessagesListener pushes;
    std::mutex pushIdsLock;
    std::set<std::string> reportedPushIds;
};

}
