// The build's environment values, from the packaged file AdminPanel/Prod/AdminData.
#pragma once
#include <string>

namespace engine {
class JsonMembers;
}

namespace common {

struct ConnectionsData {
    std::string ClusterHost;          // the base address of the content and configuration hosts
    std::string ApiHost, TestApiHost; // the game back end
    std::string PushHost, MessengerHost;
    void Describe(engine::JsonMembers& members);
};

struct DebugMaskData {
    bool ForceRunClientMask = false;
    int DebugMask = 0;
    void Describe(engine::JsonMembers& members);
};

struct PluginsData {
    bool IsReleaseIosPushNotifications = false;
    bool AllowFakeSignIn = false; // also with a back end that is not on this machine
    void Describe(engine::JsonMembers& members);
};

struct AdminData {
    static constexpr bool IS_DEV = false;
    // Loaded on first use, from any thread. Whoever changes a value does so before other threads run.
    static AdminData& Instance();

    const std::string& EnvName() const { return envName; }
    const std::string& ClusterHost() const { return connectionsData.ClusterHost; }
    bool ForceRunClientMask() const { return debugMaskData.ForceRunClientMask; }
    int DebugMask() const { return debugMaskData.DebugMask; }
    bool IsReleaseIosPushNotifications() const { return pluginsData.IsReleaseIosPushNotifications; }

    std::string envName;
    ConnectionsData connectionsData;
    DebugMaskData debugMaskData;
    PluginsData pluginsData;
    void Describe(engine::JsonMembers& members);
};

struct GameCheatsData {
    bool AutoRunGame = false;
    bool RunTutorial = false;
    void Describe(engine::JsonMembers& members);
};

struct AdminPanelToggleState {
    std::string ToggleName;
    bool Value = false;
};

}
