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
    void ListenForProperties();
    void ListenByTable();
    void ListenToTheRest();

    template <class... Arguments, class Handler> void On(engine::Event<Arguments...>& source, Handler handler) {
        source.Subscribe(*this, std::move(handler));
    }
    template <class... Arguments, class Handler> void On(engine::SharedEvent<Arguments...>& source, Handler handler) {
        app->Hold(source.Subscribe(std::move(handler)));
    }
    // A row of the table.
    template <class... Arguments, template <class...> class Source>
    void Tell(const std::string& name, const std::string& parameters, Source<Arguments...>& source);
    // For a source that brings all parameters itself, and one that brings the name as well.
    template <class Source> void TellAll(const std::string& name, Source& source) {
        On(source, [=, this](const engine::Json& parameters) { LogEvent(name, parameters.Entries()); });
    }
    template <class Source> void Forward(Source& source) {
        On(source, [this](Text name, const Parameters& parameters) { LogEvent(name, parameters); });
    }
    // The source's first value is a property of the user.
    template <class Source> void KeepProperty(const std::string& name, Source& source);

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
