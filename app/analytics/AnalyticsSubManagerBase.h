// The base of every analytics destination. It keeps what arrives before the destination is ready. Main thread only.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include <array>

namespace app {

enum class PropertyKind { Set, SetOnce, Add, Append };

// Adds parameters that all events of a destination carry.
class IEventParamsProvider {
public:
    virtual ~IEventParamsProvider() = default;
    virtual void PopulateEventParams(common::EventParameters& parameters) = 0;
};

class AnalyticsSubManagerBase {
public:
    // Events with this in their name are not kept for later.
    static constexpr char EVENT_DEBUG[] = "Debug";

    virtual ~AnalyticsSubManagerBase() = default;

    // Calls IniComplite, now or when it is ready.
    virtual void Ini() {}
    virtual void Pause(bool /*paused*/) {}
    void SetGuid(const std::string& newGuid);
    void SetupUser(const std::string& userId);
    void SetUserProperties(PropertyKind kind, const common::EventParameters& properties);
    // What a destination adds to the parameters, those after it see.
    void LogEvent(const std::string& eventName, common::EventParameters& parameters);

    // The provider outlasts this. Adding one again does nothing.
    void AddEventParamsProvider(IEventParamsProvider& provider);
    bool IsAvailable() const { return available; }
    const std::string& Guid() const { return guid; }

    bool Skipped = false; // keeps nothing

protected:
    // Sends what was kept: the user, the properties kind by kind, then the events.
    void IniComplite();
    void AddCommonEventParams(common::EventParameters& parameters) const;

    // Called only once it is ready.
    virtual void SendUser(const std::string& /*userId*/) {}
    virtual void SendProperties(PropertyKind, const common::EventParameters&) {}
    virtual void SendEvent(const std::string& /*eventName*/, common::EventParameters&) {}

private:
    struct Kept {
        std::string userId;
        std::array<std::vector<common::EventParameters>, 4> properties; // by kind
        std::vector<std::pair<std::string, common::EventParameters>> events;
    } kept;
    std::vector<IEventParamsProvider*> providers;
    std::string guid;
    bool available = false;
};

}
