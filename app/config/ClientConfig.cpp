#include "app/config/ClientConfig.h"
#include "common/log/DebugMask.h"
#include "common/settings/AdminData.h"

using namespace engine;

namespace app {

namespace {

const common::ConnectionsData& Hosts() {
    return common::AdminData::Instance().connectionsData;
}

Result<std::optional<Json>> ReadObject(const Json& json) {
    if (!json.IsObject()) return Failure{"expected an object"};
    return std::optional(json);
}

Json WriteObject(const std::optional<Json>& object) {
    return object.value_or(Json());
}

}

TileCatalogConfig TileCatalogConfig::GetDefault() {
    return {.CfgUrl = DEFAULT_CFG_BACKUP_URL, .IsHorizontal = true, .UseBackendConfig = DEFAULT_USE_BACKEND_CONFIG};
}

void TileCatalogConfig::Describe(JsonMembers& members) {
    members("config_url@2", CfgUrl).Populate(DEFAULT_CFG_BACKUP_URL);
    members("is_horizontal", IsHorizontal).Populate(true);
    members("default_config_url", DefaultCfgUrl).Populate(DEFAULT_CFG_BACKUP_URL);
    members("use_backend_config", UseBackendConfig).Populate(DEFAULT_USE_BACKEND_CONFIG);
}

TimerConfig TimerConfig::GetDefault() {
    return {Hosts().ClusterHost + "/main-cdn/configs/TimeLocalizedCategorys.json"};
}

void TimerConfig::Describe(JsonMembers& members) {
    members("config_url", CfgUrl).Populate(GetDefault().CfgUrl);
}

GameMap GameMap::GetDefault() {
    return {.ConfigUrl = ""};
}

void GameMap::Describe(JsonMembers& members) {
    members("active", Active);
    members("game_map_config_url", ConfigUrl).Populate(std::nullopt);
}

MessengerConfigData MessengerConfigData::GetDefault() {
    return {Hosts().MessengerHost + "/messenger/1.0.15/index.html?workspaceId=support&guid=parents&env={0}"};
}

void MessengerConfigData::Describe(JsonMembers& members) {
    members("url", Url).Populate(GetDefault().Url);
}

BuildInGameWrapperConfig BuildInGameWrapperConfig::GetDefault() {
    return {DEFAULT_CFG_URL};
}

void BuildInGameWrapperConfig::Describe(JsonMembers& members) {
    members("config_url", CfgUrl).Populate(DEFAULT_CFG_URL);
}

ClientConfig::ClientConfig() : DebugMaskFilter(common::DebugMask::GetDefault()) {}

void ClientConfig::Describe(JsonMembers& members) {
    const std::string startPage = "index.html";
    members("Cats", Cats).Populate(CATS_OLD);
    members("PushNotificationsUrl", PushNotificationsUrl).Populate(Hosts().PushHost + "/token-register");
    members("TriggerSenderUrl", TriggerSenderUrl).Populate(Hosts().PushHost + "/push-client-trigger");
    members("web_gl_games_url@2", WebGlGamesUrl).Populate("/fresh-cache/squidex-object/dc0acf63-174a-43ab-8dd4-9ee5279aea5b");
    members("free_memory_limit_mb", FreeMemoryLimitMb).Populate(200);
    members("cartoon_enabled_2020", CartoonEnabled);
    members("activity_blocker_button_enabled", ActivityBlockerButtonEnabled);
    members("tile_catalog_config", TileCatalogConfig);
    members("timer_config", TimerConfig);
    members("tile_catalog_wv_url", TileCatalogWvUrl).Populate(startPage);
    members("timer_wv_url", TimerWvUrl).Populate(startPage);
    members("parent_menu_wv_url", ParentMenuWvUrl).Populate(startPage);
    members("onboarding_wv_url", OnboardingWvUrl).Populate(startPage);
    members("wv_query", WebViewQueryStringConfig);
    members("protocols", Protocols);
    members("audio_config", LocalizedAudio);
    members("log_wv_error", LogWVError);
    members("intercom_wv_url", IntercomWvUrl).Populate(startPage);
    members("debug-mask", DebugMaskFilter).IgnoreNull();
    members("force_apply_remote_config", ForceApplyRemoteConfig);
    members("build_in_game_wrapper_config", BuildInGameWrapperConfig);
    members("build_in_wrapper_wv_url", BuildInGameWrapperWvUrl).Populate(startPage);
    members("skip_onboarding", SkipOnboarding);
    members("game_map", GameMap);
    members("mr_messenger", MessengerConfigData);
    members("daily", DailyConfig);
    members("kidscore_config", KidsCoreConfig, ReadObject, WriteObject).IgnoreNull();
    members("addressables_configs_urls", AddressablesConfigsUrls);
    members("clear_addressables_cache", ClearAddressablesCache);
}

}
