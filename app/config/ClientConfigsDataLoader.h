// Loads, once in a run, the four documents that web content needs, and waits three minutes for them at most. Main thread only.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

class ClientConfigUtil;
class ConnectionStatusManager;

class ClientConfigsDataLoader : public engine::Owner {
public:
    static constexpr int TimeoutConnectionMinutes = 3;

    explicit ClientConfigsDataLoader(ClientConfigUtil& configs) : configs(configs) {}
    void InjectDependencies(ConnectionStatusManager& manager) { connection = &manager; }

    // The last of the four: the script of the web games' wrapper, which a higher room keeps.
    std::function<engine::Task<>()> LoadWrapperContent;
    // The time ran out although the app is online.
    engine::Event<> ShowNoInternetConnection;
    engine::Event<const std::string&, const common::EventParameters&> LogEvent;

    // Only the first call of a run loads, or waits. After the time-out the load goes on by itself.
    engine::Task<> BeginLoad();
    void Restart() { begun = false; }

private:
    engine::Task<> Load();
    void Report(const char* phase) const;

    ClientConfigUtil& configs;
    ConnectionStatusManager* connection = nullptr;
    bool begun = false;
};

}
