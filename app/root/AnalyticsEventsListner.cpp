#include "app/root/AnalyticsEventsListner.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/analytics/AnalyticsSources.h"
#include "app/analytics/RegexUtils.h"
#include "app/analytics/TrustedAnalyticsManager.h"
#include "app/backend/sending/CommandsQueue.h"
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/device/ApplicationHelper.h"
#include "app/hosting/minigames/MiniGameAnalyticHandler.h"
#include "app/hosting/webgames/WebGlGameRunner.h"
#include "app/hosting/webgames/WebGlGameWebViewController.h"
#include "app/loop/AppAnalytics.h"
#include "app/sound/VolumeManager.h"
#include "app/ui/gate/ParentControlScreen.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/rating/RateAppController.h"
#include "app/webcontent/WebComponentUpdateAnalytic.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "common/Exception.h"
#include "common/log/Assert.h"
#include "common/runtime/ApplicationMemoryUsageManager.h"
#include "common/text/StringUtilities.h"
#include "kit/minigame/MiniGameBase.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// The name of a parameter, and what stands in for a value that is blank. Flags and enumerations go out as texts.
struct Param {
    Param(const char* name, const char* ifBlank = nullptr) : name(name), ifBlank(ifBlank) {}

    template <class T> std::pair<std::string, Json> With(const T& value) const {
        if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, bool>) return {name, value};
        else return {name, ifBlank && IsBlank(ToText(value)) ? ifBlank : ToText(value)};
    }
    const char *name, *ifBlank;
};

std::string HourStamp() {
    return DateTime::UtcNow().ToString("yyyy'-'MM'-'dd'T'HH");
}

// Scrubbed before it is cut: the hub would not know half of an address.
void AddInPieces(EventParameters& parameters, std::string_view keyFormat, std::string_view text) {
    if (text.empty()) return;
    int index = 0;
    for (std::string& piece : StringUtilities::SplitToThousandCharChunks(RegexUtils::FindAndReplaceEmailOrPhoneWithEmpty(text)))
        DictUtils::SafeAdd(parameters, Format(keyFormat, index++), std::move(piece));
}

std::string ShortAgeText(AgeCategoryV2_0 category) {
    static const std::map<std::string, std::string> texts{{"None", "Non"},    {"Age_0_3", "03"}, {"Age_3_4", "34"},
                                                          {"Age_4_5", "45"},  {"Age_5_6", "56"}, {"Age_6_7", "67"},
                                                          {"Age_7_100", "77"}};
    const auto found = texts.find(NameOf(category));
    return found == texts.end() ? "unknown" : found->second;
}

}

template <class... Keys> auto AnalyticsEventsListner::Logs(const char* name, Parameters fixed, Keys... keys) {
    return [=, this](const auto&... values) {
        Parameters parameters = fixed;
        (parameters.push_back(Param(keys).With(values)), ...);
        LogEvent(name, parameters);
    };
}

void AnalyticsEventsListner::Created() {
    ListenToTheLog();
    ListenToStartUp();
    ListenToTheDevice();
    ListenToAccounts();
    ListenToScreens();
    ListenToLinks();
    ListenToNotifications();
    ListenToContent();
    ListenToPages();
    ListenToGames();
    ListenToPacks();
    OnSessionState(app->services->session.Model());

    SetUserProperty("LastSeen", HourStamp());
    SetUserProperty("Store", "Native");
    SetUserProperty("systemMemorySize", ApplicationHelper::SystemMemorySizeMb());
}

// These two drain the hub themselves: there may be no next frame.
void AnalyticsEventsListner::FocusChanged(bool focused) {
    const std::string name = focused ? "Game-Focus" : "Game-UnFocus";
    CrashlyticsEventsHandler::LogCheckpoint(name);
    LogEvent(name, {{"Start time", HourStamp()}, {"ChildAge", NameOf(app->global().User.Personal.AgeCategory())}});
    SetUserProperty("LastSeen", HourStamp());
    Hub().Update();
}

void AnalyticsEventsListner::Quitting() {
    SetUserProperty("LastSeen", HourStamp());
    Hub().Update();
}

void AnalyticsEventsListner::ListenToTheLog() {
    On(DebugTarv::OnLogFormat(), [this](LogSeverity severity, std::string_view tag, std::string_view message) {
        Parameters parameters{{"LogType", int(severity)}, {"Tag", tag}};
        AddInPieces(parameters, "Message{0}", message);
        LogEvent("Debug", parameters);
    });
    On(DebugTarv::OnLogException(), [this](const Exception& error) {
        Parameters parameters(error.details.begin(), error.details.end());
        AddInPieces(parameters, "Message{0}", error.Message());
        AddInPieces(parameters, "Trace{0}", error.StackTrace());
        DictUtils::SafeAdd(parameters, "Type", error.TypeName());
        LogEvent("Exception", parameters);
    });
    On(Assert::OnLogsSend(), Logs("AssertionFailed", {}, "Message", "Trace"));
}

void AnalyticsEventsListner::ListenToStartUp() {
    Services& services = *app->services;
    StartUpEvents& events = services.events;
    Forward(AppAnalytics::LogEvent);
    Forward(events.LogEvent);
    Forward(services.clientConfigs.LogEvent);
    Forward(KeyChainMigrationAnalytics::LogEvent);
    On(events.FirstAppStart, Logs("FirstAppStart"));
    On(events.AnalyticsSessionInfo, Logs("SessionInfo", {}, "Number"));
    On(events.DeleteBackupDirectory, Logs("BackupSystem", {{"Action", "DeleteBackupDirectory"}}));
    On(services.config.ConfigUpdated, std::bind_front(&AnalyticsEventsListner::OnConfigUpdated, this));
    On(CommandsQueue::Loaded(), std::bind_front(&AnalyticsEventsListner::OnCommandsQueueLoaded, this));
}

void AnalyticsEventsListner::ListenToTheDevice() {
    StartUpEvents& events = app->services->events;
    On(events.DeviceLanguageFetched, [this](Language language) { SetUserProperty("ApplicationLanguage", NameOf(language)); });
    On(events.UserTimeZoneFetched, [this](float offset) { SetUserProperty("UserTimeZone", offset); });
    On(events.TrevaskInstalled, [this](bool has) { SetUserProperty("has_trevaski", ToText(has)); });
    On(events.OlminuInstalled, [this](bool has) { SetUserProperty("has_olminu", ToText(has)); });
    On(ApplicationMemoryUsageManager::OnMemoryUsageChanged(), Logs("OnMemoryUsageChanged", {}, "MemoryUsage"));
    On(VolumeManager::Instance().OnVolumeChanged, Logs("VolumeChanged", {}, "Volume"));

    ConnectionStatusManager& connection = app->services->networking.ConnectionStatusManager();
    On(connection.ConnectionStatusChanged, [this](auto status, Text) { SetUserProperty("ConnectionStatus", NameOf(status)); });
    On(connection.ConnectionStatusChanged, Logs("ConnectionStatusChanged", {}, "status", Param("reason", "IsNullOrEmpty")));
    On(connection.WifiStatusFetched, [this](bool wifi) { SetUserProperty("is_wifi", wifi); });
}

void AnalyticsEventsListner::ListenToAccounts() {
    StartUpEvents& events = app->services->events;
    On(events.UserUpdated, [this] { OnUserUpdated(); });
    On(events.UserIdWasSet, [this](std::int64_t id) { SetUserId(id); });
    On(events.AnalyticsMiroskIdChanged, [this](std::int64_t id) { SetUserProperty("MiroskID", id); });

    MiroskManager& signIn = app->services->signIn;
    Forward(signIn.VentrelAnalyticsEvent);
    On(signIn.OnAuthStart, Logs("MiroskAuth", {{"Action", "Start"}}));
    On(signIn.OnAuthError,
       Logs("MiroskAuth", {{"Action", "Error"}}, Param("ErrorMessage", "MiroskManagerOnAuthError_empty_msg")));
    On(signIn.OnTokenReceived, Logs("MiroskAuth", {{"Action", "TokenReceived"}}));
    On(signIn.OnAuthStatusReceived, [this](Text told) {
        const std::string status = told.empty() ? "empty_status" : told;
        LogEvent("MiroskAuth", {{"Action", "Status"}, {"Status", status}});
        SetUserProperty("MiroskAuthStatus", status);
        LogUserProperties();
    });

    On(ActivityBlockerAnalyticsEvents::TimerTapEvent, [this](const Parameters& all) { LogEvent("TimerTap", all); });
    On(ActivityBlockerAnalyticsEvents::TimerEvent, [this](const Parameters& all) { LogEvent("Timer", all); });
    On(ActivityBlockerAnalyticsEvents::BlockByTimerEvent, [this](const Parameters& all) { LogEvent("BlockByTimer", all); });
}

void AnalyticsEventsListner::ListenToScreens() {
    Services& services = *app->services;
    Forward(services.onboarding->AnalyticsEvent);
    Forward(services.windowFactory->LogEvent);
    On(services.session.OnStateUpdate, [this](const mvu::Model& model) { OnSessionState(model); });
    On(services.scenes.LoadingSceneStartLoading, Logs("Loading", {{"Action", "Start"}}));
    On(services.scenes.TargetSceneActivated, Logs("Loading", {{"Action", "Stop"}}));
    On(RateAppController::AnalyticsRatingPosted, Logs("Show-Rating", {{"Type", "Android"}}, "Rate"));
    On(UIMessageWindowScreen::OnShowMessage, Logs("Show-Message", {}, "Text"));
    On(ParentControlScreen::AnalyticsShow,
       [this](Text name, bool entered) { LogEvent("Parent-Menu", {{"Name", name}, {"Action", entered ? "Enter" : "Exit"}}); });

    On(CatalogAnalyticsEvents::TileCatalogShown, Logs("Main-Catalog"));
    On(CatalogAnalyticsEvents::MinigameTapped, [this](Text gameId, bool active, Text gameParams, Text gamer) {
        Parameters parameters{{"GameType", "Game"}, {"GameName", gameId}, {"GameStatus", active}};
        if (!gameParams.empty()) parameters.emplace_back("GameParams", gameParams);
        if (!gamer.empty()) parameters.emplace_back("Gamer", gamer);
        LogEvent("Content-Tap", parameters);
    });
}

void AnalyticsEventsListner::ListenToLinks() {
    AndroidShortcutManager& shortcuts = app->services->shortcuts;
    const Param essence("Name", "unknown_essenceName");
    On(shortcuts.OnExtraDataReceived, Logs("ShortcutExtraData", {}, Param("data", "unknown_data")));
    On(shortcuts.OnStartMakeShortcut, Logs("ShortcutAndroid", {{"Action", "Start"}}, Param("extraValue", "unknown_extraValue"),
                                           Param("iconUrl", "unknown_iconUrl"), Param("shortLabel", "unknown_shortLabel")));
    On(shortcuts.OnMakeShortcutResultReceived, Logs("EntityIcon", {{"Action", "Added"}}, "success", essence));

    DeepLinkManager& links = app->services->deepLinks;
    On(links.OnProcessDeeplinkAbsoluteUrl, Logs("ProcessDeeplink", {}, Param("AbsoluteUrl", "unknown_absoluteUrl")));
    On(links.OnProcessShortcutExtraData, Logs("EntityIcon", {}, Param("Action", "unknown_action"), essence));
    On(links.OnStoreEventLaunch,
       Logs("StoreEventLaunch", {}, Param("Type", "unknown_type"), Param("Name", "unknown_name"), "isInstall"));
}

void AnalyticsEventsListner::ListenToNotifications() {
    Services& services = *app->services;
    On(services.events.PushPayloadReceived, Logs("PushPayloadReceived", {}, Param("NotificationKey", "IsNullOrEmpty")));
    On(services.reminders.NotificationScheduled,
       Logs("NotificationScheduled", {}, Param("NotificationId", "OnNotificationScheduled_empty_data")));
    On(services.reminders.ScheduledNotificationCanceled,
       Logs("ScheduledNotificationCanceled", {}, Param("NotificationId", "OnScheduledNotificationCanceled_empty_data")));
    On(services.permissions.OnPermissionsEvent,
       [this](Text type, auto kind) { LogEvent("Permission", {{"Type", type}, {"Action", int(kind)}}); });
    On(pushes.NotificationReceived, std::bind_front(&AnalyticsEventsListner::OnPushMessage, this));
}

void AnalyticsEventsListner::ListenToContent() {
    Forward(WebComponentUpdateAnalytic::Event);
    WebClientHelper& client = app->services->content.client;
    On(client.DownloadingFailed, [this](const Json& details) { LogEvent("DownloadError", details.Entries()); });
    On(client.HttpRequestStarted, [](Text host, Text path) { TrustedAnalyticsManager::HttpRequestStarted("GET", host, path); });
    On(client.HttpResponseArrived, [](const HttpResponseReport& report) {
        TrustedAnalyticsManager::HttpResponseArrived("GET", report.host, report.path, report.time, NameOf(report.result),
                                                     report.statusCode, report.errorBody.value_or(""));
    });
}

void AnalyticsEventsListner::ListenToPages() {
    const auto checked = [](std::string source, auto logs) {
        return [source, logs](Text url) {
            if (IsBlank(url))
                DebugTarv::LogError(DebugTag::Client, "[AnalyticsEventListener." + source + "] url is null or empty string.");
            logs(url);
        };
    };
    const Param url("Url", "unknown_url");
    On(EmbeddedWebServerComponent::Instance()->cache.OnBackupRequested,
       checked("OnBackupRequested", Logs("BackupSystem", {{"Action", "FileFromBackupRequested"}}, url)));
    On(WebServerMessageHandler::OnTryRemoveFile, checked("OnTryRemoveFile", Logs("TryRemoveFile", {}, url)));
    On(CapablilitiWebViewController::OnDataLoaded, [this](const WebviewCapabilities& found) {
        Parameters parameters;
        for (Text name : found.Unsupported) DictUtils::SafeAdd(parameters, "Webview_" + name, false);
        parameters.emplace_back("userAgent", found.UserAgent);
        LogEvent("WEBVIEW_CAPABILITIES", parameters);
    });
}

void AnalyticsEventsListner::ListenToGames() {
    Forward(contentGameEvents.RequestSendContentGame);
    On(kit::MathTrigger::TriggerPerformed, [this](const kit::MathTrigger& trigger) {
        contentGameEvents.OnMathTriggerPerformed({trigger.Step, trigger.Level, trigger.Stage}, trigger.Type);
    });
    Forward(MiniGameAnalyticHandler::SendContentGameAction);
    Forward(MiniGameAnalyticHandler::SendVictoryEvent);
    Forward(WebGlGameAnalytic::Event);
    On(kit::MiniGameBase::QuestionClicked, Logs("Show-Tutor", {{"Type", "Help"}}));
    On(WebGlGameWebViewController::WebGameRun,
       [this](Text game) { LogEvent("WebGameRun", {{"Game", game}, {"Volume", VolumeManager::Instance().CurrentVolume()}}); });
}

void AnalyticsEventsListner::ListenToPacks() {
    AddressablesManager& packs = app->services->hosting.addressables;
    const auto action = [this](const char* name, auto... keys) {
        return Logs("AddressablesSystem", {{"Action", name}}, keys...);
    };
    On(packs.OnCacheCleared, action("CacheCleared"));
    On(packs.OnClearCacheError, action("CacheClearError", "ErrorMessage"));
    On(packs.OnLoadCatalogs, action("LoadCatalogs", "Info"));
    On(packs.OnCatalogLoaded, action("CatalogLoaded", "url"));
    On(packs.OnLoadCatalogsError, action("LoadCatalogsError", "ErrorMessage"));
    On(packs.IsNeedDownloadAsset, action("IsNeedDownloadAsset", "AssetId", "NeedDownloadFlag", "Size"));
    On(packs.OnStartDownloadAsset, action("StartDownloadAsset", "AssetId"));
    On(packs.OnEndDownloadAsset, action("EndDownloadAsset", "AssetId", "NeedDownloadFlag"));
    On(packs.DownloadingFailed, [this](const Parameters& details) { LogEvent("DownloadError", details); });
}

void AnalyticsEventsListner::SetUserId(std::int64_t id) const {
    if (id > 0) Hub().SetupUser(ToText(id));
}

void AnalyticsEventsListner::OnUserUpdated() const {
    const User& user = app->global().User;
    SetUserId(user.Auth.Puid);
    SetUserProperty("CurrentChildAgeCategory", ShortAgeText(user.Personal.AgeCategory()));
    SetUserProperty("ApplicationLanguage", NameOf(app->global().Language()));
}

void AnalyticsEventsListner::LogUserProperties() const {
    if (DictUtils::SafeGet(Hub().UserProperties(), "loginSDKVersion").IsNull())
        Hub().CacheUserProperty("loginSDKVersion", app->services->accounts.MiroskVentrelVersion());
    LogEvent("UserProperties", Hub().UserProperties());
}

void AnalyticsEventsListner::OnSessionState(const mvu::Model& model) {
    if (model.Is<mvu::Model::NotStarted>()) CurrentScreen = "Funnel";
    else if (model.Is<mvu::Model::OnCatalog>()) CurrentScreen = "OnCatalog";
    else if (const auto game = model.As<mvu::Model::WebGlGameSession>()) CurrentScreen = game->gameId;
}

void AnalyticsEventsListner::OnConfigUpdated(const SharedRemoteConfig& config, Text reason) const {
    Parameters groups(config->Tests.begin(), config->Tests.end());
    for (const auto& [test, group] : groups) Hub().SetUserProperty(test, group, true);
    DictUtils::SafeAdd(groups, "reason", reason);
    LogEvent("ABTests", groups);

    Parameters parameters{{"reason", reason.empty() ? "reason_is_null_or_empty" : reason}};
    if (config->RawClientCfg.IsNull()) parameters.emplace_back("error", "RemoteConfig is null!");
    else AddInPieces(parameters, "Config_{0:D2}", config->RawClientCfg.Compact());
    LogEvent("RemoteConfigUpdated", parameters);
}

void AnalyticsEventsListner::OnCommandsQueueLoaded(const CommandsQueue& queue, int textLength, int rawCount) const {
    std::vector<std::string> names;
    for (const CommandAction& action : queue.Queue()) names.push_back(action.Command->TypeName());
    const std::string commands = names.empty() ? "empty" : StringUtilities::Clamp(Join(names, "; "), 300, true);
    for (const std::string kind : {"Blocking", "NonBlocking"}) {
        if (queue.QueueId() != ToLower(kind)) continue;
        SetUserProperty("CommandsQueue_" + kind + "_Count", names.size());
        SetUserProperty("CommandsQueue_" + kind + "_Commands", commands);
        DebugTarv::Log(DebugTag::Client, Format("{0}Queue loaded: count={1}, commands={2}", kind, names.size(), commands));
    }
    LogEvent("CommandsQueueLoaded",
             {{"Id", queue.QueueId()}, {"StringLength", textLength}, {"RawAmount", rawCount}, {"CollapsedAmount", names.size()}});
}

void AnalyticsEventsListner::OnPushMessage(const MessagesListener::MessageData& message) {
    const std::lock_guard held(pushIdsLock);
    if (reportedPushIds.insert(message.MessageId).second)
        LogEvent("PushNotificationReceived", {message.RawData.begin(), message.RawData.end()});
}

}
