// The "client" section of the remote configuration. A new record is what a document without that section gives.
#pragma once
#include "app/wire/SessionConfigs.h"
#include <map>

namespace app {

struct TileCatalogConfig {
    static constexpr char DEFAULT_CFG_BACKUP_URL[] = "/backup/squidex-object/58507d07-0d32-4815-8264-75fa327363d2";
    static constexpr bool DEFAULT_USE_BACKEND_CONFIG = false;
    static TileCatalogConfig GetDefault();

    std::optional<std::string> CfgUrl, DefaultCfgUrl;
    bool IsHorizontal = false, UseBackendConfig = false;
    void Describe(engine::JsonMembers& members);
};

struct TimerConfig {
    static TimerConfig GetDefault();

    std::optional<std::string> CfgUrl;
    void Describe(engine::JsonMembers& members);
};

struct GameMap {
    static GameMap GetDefault();

    bool Active = false;
    std::optional<std::string> ConfigUrl;
    void Describe(engine::JsonMembers& members);
};

struct MessengerConfigData {
    static MessengerConfigData GetDefault();

    std::optional<std::string> Url; // its reader puts the environment in place of "{0}"
    void Describe(engine::JsonMembers& members);
};

struct BuildInGameWrapperConfig {
    static constexpr char DEFAULT_CFG_URL[] = "/cache/main-cdn/configs/Recommendations/recs-default.json";
    static BuildInGameWrapperConfig GetDefault();

    std::optional<std::string> CfgUrl;
    void Describe(engine::JsonMembers& members);
};

struct ClientConfig {
    using TextMap = std::map<std::string, std::string>;
    static constexpr char CATS_OLD[] = "old";

    ClientConfig();
    const std::optional<TextMap>& LocalizedAudioConfig() const { return LocalizedAudio; }
    const app::MessengerConfigData& MessengerConfig() const { return MessengerConfigData; }
    bool IsDailyActive() const { return DailyConfig && DailyConfig->IsActive; }

    // Where content comes from.
    TextMap Protocols;                     // from a URL scheme to its root address
    std::optional<TextMap> LocalizedAudio; // from "rus" and "eng" to the list of that language's sounds
    std::vector<std::string> AddressablesConfigsUrls;
    bool ClearAddressablesCache = false;
    std::optional<std::string> WebGlGamesUrl, PushNotificationsUrl, TriggerSenderUrl;

    // Web pages.
    std::optional<std::string> TileCatalogWvUrl, TimerWvUrl, ParentMenuWvUrl, OnboardingWvUrl, IntercomWvUrl;
    std::optional<std::string> BuildInGameWrapperWvUrl;
    engine::Json::Members WebViewQueryStringConfig;
    bool LogWVError = false;

    // Sections.
    app::TileCatalogConfig TileCatalogConfig = app::TileCatalogConfig::GetDefault();
    app::TimerConfig TimerConfig = app::TimerConfig::GetDefault();
    app::BuildInGameWrapperConfig BuildInGameWrapperConfig = app::BuildInGameWrapperConfig::GetDefault();
    app::GameMap GameMap = app::GameMap::GetDefault();
    app::MessengerConfigData MessengerConfigData = app::MessengerConfigData::GetDefault();
    std::optional<app::DailyConfig> DailyConfig;
    std::optional<engine::Json> KidsCoreConfig; // an object: the onboarding's settings and texts

    // Switches.
    std::optional<std::string> Cats;
    int FreeMemoryLimitMb = 0;
    std::vector<std::string> DebugMaskFilter;
    bool CartoonEnabled = false, ActivityBlockerButtonEnabled = false, ForceApplyRemoteConfig = false, SkipOnboarding = false;

    void Describe(engine::JsonMembers& members);
};

}
