// Turns the server's answers into the app's state: user, language, feature flags, configuration, version support, and 401.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "engine/flow/Event.h"

namespace app {

class AppUpdater;
class ConfigService;
struct User;

// Those whom new experiments concern, beside the configuration.
class IExperimentsAudience {
public:
    virtual ~IExperimentsAudience() = default;
    virtual bool IsMetaGameOnMap() const = 0;
    // To the web pages.
    virtual void BroadcastReinitializeMessage() = 0;
};

class ResponseApplier : public IResponseApplier {
public:
    ResponseApplier(const AppUpdater& loop, ConfigService& config, IExperimentsAudience& audience)
        : loop(loop), config(config), audience(audience) {}

    // The server has refused a parent's change to the child's profile. What it has instead is being fetched.
    engine::Event<> ProfileEditRefused;

    // Otherwise the app stays in the language that it was started in, whatever the user's record says.
    bool takesUsersLanguage = true;

    void ApplySuccess(const IWebCommand& command) override;
    void ApplyError(const IWebCommand& command) override;

private:
    void UpdateUser(const User& user) const;
    void ApplyExperiments(const std::string& answer) const;
    void ApplyVersion(bool supported) const;

    const AppUpdater& loop;
    ConfigService& config;
    IExperimentsAudience& audience;
};

}
