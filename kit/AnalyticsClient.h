// Where a game's analytics go. Properties are a JSON object, or null for none.
#pragma once
#include "engine/storage/Json.h"

namespace kit {

class IGameAnalyticsClient {
public:
    virtual ~IGameAnalyticsClient() = default;
    // Null if it was never set.
    virtual engine::Json GetProperty(const std::string& name) const = 0;
    virtual void SetProperties(const engine::Json& properties) = 0;
    virtual void UnsetProperty(const std::string& name) = 0;
    virtual void SendEvent(const std::string& name, const engine::Json& properties) = 0;
    void SetProperty(const std::string& name, engine::Json value) {
        SetProperties(engine::Json::Members{{name, std::move(value)}});
    }
};

// Keeps the properties to itself; events still go to a host, if there is one.
class MockAnalyticsClient : public IGameAnalyticsClient {
public:
    engine::Json GetProperty(const std::string& name) const override;
    void SetProperties(const engine::Json& properties) override;
    void UnsetProperty(const std::string& name) override { allProperties.Remove(name); }
    void SendEvent(const std::string& name, const engine::Json& properties) override;
    static std::string PropertiesToString(const engine::Json& properties);

private:
    engine::Json allProperties;
};

// Tells the host of the properties too.
class AnalyticsClient : public MockAnalyticsClient {
public:
    void SetProperties(const engine::Json& properties) override;
    // Only the host forgets it.
    void UnsetProperty(const std::string& name) override;
};

}
