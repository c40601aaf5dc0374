/*
 * Subscribes to the app's services and turns what they raise into analytics events and user
 * properties. Created does the subscribing. Simple cases are rows of a table, which Tell checks
 * against the source and Fill turns into parameters at each event; cases that need a choice, a
 * loop or several calls have handlers of their own. The hub holds the user properties and is
 * drained by hand when the focus changes or the app quits. CurrentScreen follows the session
 * state, and the set of reported push ids keeps a repeated push from being told twice.
 */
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

std::string HourStamp() {
    // UTC, cut to the hour, so 23:56 ends in T23. The dashes and the T are quoted to stand as
    // literal text.
    return DateTime::UtcNow().ToString("yyyy'-'MM'-'dd'T'HH");
}

// Scrubbed before it is cut: the hub would not know half of an address.
void AddInPieces(EventParameters& parameters, std::string_view keyFormat, std::string_view text) {
    // An empty text adds no key at all, not an empty piece.
    if (text.empty()) return;
    int index = 0;
    // The index goes into the key: with "Message{0}" three pieces become Message0, Message1 and
    // Message2, and with "Config_{0:D2}" the first is Config_00.
    for (std::string& piece : StringUtilities::SplitToThousandCharChunks(RegexUtils::FindAndReplaceEmailOrPhoneWithEmpty(text)))
        DictUtils::SafeAdd(parameters, Format(keyFormat, index++), std::move(piece));
}

// Looks the category up by its name, so Age_5_6 gives "56". A category that is missing from the
// table gives "unknown", so a new one needs an entry here.
std::string ShortAgeText(AgeCategoryV2_0 category) {
    static const std::map<std::string, std::string> texts{{"None", "Non"},    {"Age_0_3", "03"}, {"Age_3_4", "34"},
                                                          {"Age_4_5", "45"},  {"Age_5_6", "56"}, {"Age_6_7", "67"},
                                                          {"Age_7_100", "77"}};
    const auto found = texts.find(NameOf(category));
    return found == texts.end() ? "unknown" : found->second;
}

// Flags and enumerations go out as texts.
template <class T> Json Told(const T& value) {
    // The language counts bool as arithmetic, so it has to be excluded by name to go out as text.
    // Other numbers stay numbers.
    if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, bool>) return value;
    else return ToText(value);
}

// Walks the cells of a row and takes one value for each cell that is not fixed. From "Action=Added
// success Name|unknown_essenceName" with true and an empty text come Action as Added, success as
// the first value and Name as unknown_essenceName. There must be as many values as open cells,
// which Tell has checked.
EventParameters Fill(const std::vector<std::string>& row, const std::vector<Json>& values) {
    EventParameters parameters;
    auto next = values.begin();
    for (const std::string& cell : row) {
        // A cell without a mark gets its full length here, so the key is the whole cell and the
        // text stays empty.
        const std::size_t mark = std::min(cell.find_first_of("=|"), cell.size());
        const std::string key = cell.substr(0, mark), text = mark < cell.size() ? cell.substr(mark + 1) : "";
        // When there is no mark this reads the position just past the end, which for a string is a
        // null character and so not '='.
        const bool isFixed = cell[mark] == '=';
        const Json value = isFixed ? text : *next++;
        // The spare text replaces a blank value only. A cell without one passes the blank on as it
        // is.
        parameters.emplace_back(key, !text.empty() && IsBlank(value.Plain()) ? text : value);
    }
    return parameters;
}

}

// Ties one row to one source. The row is split once, here, and the handler keeps its own copy,
// since the arguments are gone by the time an event comes.
template <class... Arguments, template <class...> class Source>
void AnalyticsEventsListner::Tell(const std::string& name, const std::string& parameters, Source<Arguments...>& source) {
    const std::vector<std::string> row = SplitNonEmpty(parameters, " ");
    const auto takesValue = [](const std::string& cell) { return !Contains(cell, "="); };
    // Checked when subscribing, so a row that does not fit fails at the start and not at its first
    // event. "status reason|IsNullOrEmpty" needs a source with two values. Only the number is
    // compared: values are matched by position, so the order of the cells must be that of the
    // source.
    if (std::ranges::count_if(row, takesValue) != sizeof...(Arguments))
        throw ArgumentException(name + " does not fit its source");
    On(source, [=, this](const auto&... values) { LogEvent(name, Fill(row, {Told(values)...})); });
}

template <class Source> void AnalyticsEventsListner::KeepProperty(const std::string& name, Source& source) {
    // Takes the first value of the source and ignores the rest; ConnectionStatusChanged, for one,
    // also brings a reason.
    On(source, [=, this](const auto& value, const auto&...) { SetUserProperty(name, Told(value)); });
}

void AnalyticsEventsListner::Created() {
    // Comes first so that what the later steps log is told as well.
    ListenToTheLog();
    ListenForProperties();
    ListenByTable();
    ListenToTheRest();
    // Sets CurrentScreen from the state as it is now, without waiting for the next OnStateUpdate.
    OnSessionState(app->services->session.Model());

    SetUserProperty("LastSeen", HourStamp());
    SetUserProperty("Store", "Native");
    SetUserProperty("systemMemorySize", ApplicationHelper::SystemMemorySizeMb());
}

// The event, its parameters, and what it tells of. "Key=text" is always the same. "Key" takes the next value that comes with the
// source, and of "Key|text" the text stands in for a blank one.
void AnalyticsEventsListner::ListenByTable() {
    Services& services = *app->services;
    StartUpEvents& start = services.events;
    MiroskManager& signIn = services.signIn;
    AndroidShortcutManager& shortcuts = services.shortcuts;
    DeepLinkManager& links = services.deepLinks;
    AddressablesManager& packs = services.hosting.addressables;
    ConnectionStatusManager& connection = services.networking.ConnectionStatusManager();
    // Read through the instance at once, so the web server component has to exist before Created
    // runs.
    WebServerCacheHandler& backups = EmbeddedWebServerComponent::Instance()->cache;

    // clang-format off
    Tell("FirstAppStart",           "",                             start.FirstAppStart);
    Tell("SessionInfo",             "Number",                       start.AnalyticsSessionInfo);
    Tell("BackupSystem",            "Action=DeleteBackupDirectory", start.DeleteBackupDirectory);
    Tell("AssertionFailed",         "Message Trace",                Assert::OnLogsSend());
    Tell("OnMemoryUsageChanged",    "MemoryUsage",                  ApplicationMemoryUsageManager::OnMemoryUsageChanged());
    Tell("VolumeChanged",           "Volume",                       VolumeManager::Instance().OnVolumeChanged);
    // A blank reason goes out as the literal text IsNullOrEmpty.
    Tell("ConnectionStatusChanged", "status reason|IsNullOrEmpty",  connection.ConnectionStatusChanged);

    Tell("MiroskAuth", "Action=Start",         signIn.OnAuthStart);
    Tell("MiroskAuth", "Action=TokenReceived", signIn.OnTokenReceived);
    Tell("MiroskAuth", "Action=Error ErrorMessage|MiroskManagerOnAuthError_empty_msg", signIn.OnAuthError);

    Tell("Main-Catalog", "",                  CatalogAnalyticsEvents::TileCatalogShown);
    Tell("Loading",      "Action=Start",      services.scenes.LoadingSceneStartLoading);
    Tell("Loading",      "Action=Stop",       services.scenes.TargetSceneActivated);
    Tell("Show-Message", "Text",              UIMessageWindowScreen::OnShowMessage);
    // Rows are split at spaces, so these are two cells: Type is always Android, and Rate takes the
    // value of the source.
    Tell("Show-Rating",  "Type=Android Rate", RateAppController::AnalyticsRatingPosted);
    Tell("Show-Tutor",   "Type=Help",         kit::MiniGameBase::QuestionClicked);

    Tell("ShortcutAndroid", "Action=Start extraValue|unknown_extraValue iconUrl|unknown_iconUrl shortLabel|unknown_shortLabel",
                                                                                shortcuts.OnStartMakeShortcut);
    Tell("ShortcutExtraData", "data|unknown_data",                              shortcuts.OnExtraDataReceived);
    Tell("EntityIcon",        "Action=Added success Name|unknown_essenceName",  shortcuts.OnMakeShortcutResultReceived);
    // Shares its event name with the row above, but here the Action comes from the source too, so
    // both values can be replaced when blank.
    Tell("EntityIcon",        "Action|unknown_action Name|unknown_essenceName", links.OnProcessShortcutExtraData);
    Tell("ProcessDeeplink",   "AbsoluteUrl|unknown_absoluteUrl",                links.OnProcessDeeplinkAbsoluteUrl);
    Tell("StoreEventLaunch",  "Type|unknown_type Name|unknown_name isInstall",  links.OnStoreEventLaunch);

    Tell("PushPayloadReceived",           "NotificationKey|IsNullOrEmpty", start.PushPayloadReceived);
    Tell("NotificationScheduled",         "NotificationId|OnNotificationScheduled_empty_data",
                                                                           services.reminders.NotificationScheduled);
    Tell("ScheduledNotificationCanceled", "NotificationId|OnScheduledNotificationCanceled_empty_data",
                                                                           services.reminders.ScheduledNotificationCanceled);

    // This source has a second handler in ListenToTheRest, which logs an error when the url is
    // blank.
    Tell("BackupSystem",  "Action=FileFromBackupRequested Url|unknown_url", backups.OnBackupRequested);
    Tell("TryRemoveFile", "Url|unknown_url",                                WebServerMessageHandler::OnTryRemoveFile);

    Tell("AddressablesSystem", "Action=CacheCleared",                                      packs.OnCacheCleared);
    Tell("AddressablesSystem", "Action=CacheClearError ErrorMessage",                      packs.OnClearCacheError);
    Tell("AddressablesSystem", "Action=LoadCatalogs Info",                                 packs.OnLoadCatalogs);
    Tell("AddressablesSystem", "Action=CatalogLoaded url",                                 packs.OnCatalogLoaded);
    Tell("AddressablesSystem", "Action=LoadCatalogsError ErrorMessage",                    packs.OnLoadCatalogsError);
    // Three values are taken in this order: AssetId, NeedDownloadFlag, Size.
    Tell("AddressablesSystem", "Action=IsNeedDownloadAsset AssetId NeedDownloadFlag Size", packs.IsNeedDownloadAsset);
    Tell("AddressablesSystem", "Action=StartDownloadAsset AssetId",                        packs.OnStartDownloadAsset);
    Tell("AddressablesSystem", "Action=EndDownloadAsset AssetId NeedDownloadFlag",         packs.OnEndDownloadAsset);
    // clang-format on

    TellAll("TimerTap", ActivityBlockerAnalyticsEvents::TimerTapEvent);
    TellAll("Timer", ActivityBlockerAnalyticsEvents::TimerEvent);
    TellAll("BlockByTimer", ActivityBlockerAnalyticsEvents::BlockByTimerEvent);
    TellAll("DownloadError", services.content.client.DownloadingFailed);
    TellAll("DownloadError", packs.DownloadingFailed);

    Forward(AppAnalytics::LogEvent);
    Forward(start.LogEvent);
    Forward(services.clientConfigs.LogEvent);
    Forward(KeyChainMigrationAnalytics::LogEvent);
    Forward(signIn.VentrelAnalyticsEvent);
    Forward(services.onboarding->AnalyticsEvent);
    Forward(services.windowFactory->LogEvent);
    Forward(WebComponentUpdateAnalytic::Event);
    Forward(contentGameEvents.RequestSendContentGame);
    Forward(MiniGameAnalyticHandler::SendContentGameAction);
    Forward(MiniGameAnalyticHandler::SendVictoryEvent);
    Forward(WebGlGameAnalytic::Event);
}

void AnalyticsEventsListner::ListenForProperties() {
    StartUpEvents& start = app->services->events;
    ConnectionStatusManager& connection = app->services->networking.ConnectionStatusManager();
    // OnUserUpdated writes this property too, from the language of the app's own model.
    KeepProperty("ApplicationLanguage", start.DeviceLanguageFetched);
    KeepProperty("UserTimeZone", start.UserTimeZoneFetched);
    KeepProperty("has_trevaski", start.TrevaskInstalled);
    KeepProperty("has_olminu", start.OlminuInstalled);
    KeepProperty("MiroskID", start.AnalyticsMiroskIdChanged);
    KeepProperty("ConnectionStatus", connection.ConnectionStatusChanged);
    On(connection.WifiStatusFetched, [this](bool wifi) { // it comes every ten seconds
        // Only a change is passed on. Before the first report the property is missing and equals
        // neither true nor false, so that report goes through.
        if (DictUtils::SafeGet(Hub().UserProperties(), "is_wifi") != Json(wifi)) SetUserProperty("is_wifi", wifi);
    });
    On(start.UserUpdated, [this] { OnUserUpdated(); });
    On(start.UserIdWasSet, [this](std::int64_t id) { SetUserId(id); });
}

// These two drain the hub themselves: there may be no next frame.
void AnalyticsEventsListner::FocusChanged(bool focused) {
    const std::string name = focused ? "Game-Focus" : "Game-UnFocus";
    CrashlyticsEventsHandler::LogCheckpoint(name);
    LogEvent(name, {{"Start time", HourStamp()}, {"ChildAge", NameOf(app->global().User.Personal.AgeCategory())}});
    // Set on gaining the focus as well as on losing it, and before the hub is drained, so that it
    // can go out with this event.
    SetUserProperty("LastSeen", HourStamp());
    Hub().Update();
}

void AnalyticsEventsListner::Quitting() {
    SetUserProperty("LastSeen", HourStamp());
    Hub().Update();
}

void AnalyticsEventsListner::ListenToTheLog() {
    On(DebugTarv::OnLogFormat(), [this](LogSeverity severity, std::string_view tag, std::string_view message) {
        // The severity goes out as its number, so the order of LogSeverity matters to whoever
        // reads the events.
        Parameters parameters{{"LogType", int(severity)}, {"Tag", tag}};
        AddInPieces(parameters, "Message{0}", message);
        LogEvent("Debug", parameters);
    });
    On(DebugTarv::OnLogException(), [this](const Exception& error) {
        // The details of the exception go in first; the message, the trace and the type name are
        // added to them.
        Parameters parameters(error.details.begin(), error.details.end());
        AddInPieces(parameters, "Message{0}", error.Message());
        AddInPieces(parameters, "Trace{0}", error.StackTrace());
        DictUtils::SafeAdd(parameters, "Type", error.TypeName());
        LogEvent("Exception", parameters);
    });
}

// What takes more than a row.
void AnalyticsEventsListner::ListenToTheRest() {
    Services& services = *app->services;
    On(services.session.OnStateUpdate, [this](const mvu::Model& model) { OnSessionState(model); });
    On(services.config.ConfigUpdated, std::bind_front(&AnalyticsEventsListner::OnConfigUpdated, this));
    On(CommandsQueue::Loaded(), std::bind_front(&AnalyticsEventsListner::OnCommandsQueueLoaded, this));
    On(pushes.NotificationReceived, std::bind_front(&AnalyticsEventsListner::OnPushMessage, this));
    On(services.signIn.OnAuthStatusReceived, [this](Text told) {
        const std::string status = told.empty() ? "empty_status" : told;
        LogEvent("MiroskAuth", {{"Action", "Status"}, {"Status", status}});
        SetUserProperty("MiroskAuthStatus", status);
        // Called after the property is set, so that the properties it logs include the new status.
        LogUserProperties();
    });
    On(services.permissions.OnPermissionsEvent, [this](Text type, auto kind) {
        // The kind goes out as its number: Request is 0, Access is 1 and Denied is 2. Reordering
        // the enumeration would change the meaning of the events.
        LogEvent("Permission", {{"Type", type}, {"Action", int(kind)}});
    });
    On(ParentControlScreen::AnalyticsShow, [this](Text name, bool entered) {
        LogEvent("Parent-Menu", {{"Name", name}, {"Action", entered ? "Enter" : "Exit"}});
    });

    On(CatalogAnalyticsEvents::MinigameTapped, [this](Text gameId, bool active, Text gameParams, Text gamer) {
        Parameters parameters{{"GameType", "Game"}, {"GameName", gameId}, {"GameStatus", active}};
        // An empty value leaves its key out, unlike the rows of the table, where a spare text can
        // take its place.
        if (!gameParams.empty()) parameters.emplace_back("GameParams", gameParams);
        if (!gamer.empty()) parameters.emplace_back("Gamer", gamer);
        LogEvent("Content-Tap", parameters);
    });
    On(kit::MathTrigger::TriggerPerformed, [this](const kit::MathTrigger& trigger) {
        contentGameEvents.OnMathTriggerPerformed({trigger.Step, trigger.Level, trigger.Stage}, trigger.Type);
    });
    On(WebGlGameWebViewController::WebGameRun, [this](Text game) {
        // The volume does not come with the event; it is read at the moment the game runs.
        LogEvent("WebGameRun", {{"Game", game}, {"Volume", VolumeManager::Instance().CurrentVolume()}});
    });
    On(CapablilitiWebViewController::OnDataLoaded, [this](const WebviewCapabilities& found) {
        Parameters parameters;
        // Only what is unsupported is listed, each as false under its own key. A capability that
        // does not appear was not reported as unsupported.
        for (Text name : found.Unsupported) DictUtils::SafeAdd(parameters, "Webview_" + name, false);
        parameters.emplace_back("userAgent", found.UserAgent);
        LogEvent("WEBVIEW_CAPABILITIES", parameters);
    });

    // Makes a handler for each source. The name is captured by value, as the handler outlives this
    // call.
    const auto checkUrl = [](std::string source) {
        return [source](Text url) {
            if (IsBlank(url))
                DebugTarv::LogError(DebugTag::Client, "[AnalyticsEventListener." + source + "] url is null or empty string.");
        };
    };
    // These handlers only log. The events for the same two sources come from ListenByTable.
    On(EmbeddedWebServerComponent::Instance()->cache.OnBackupRequested, checkUrl("OnBackupRequested"));
    On(WebServerMessageHandler::OnTryRemoveFile, checkUrl("OnTryRemoveFile"));

    WebClientHelper& client = services.content.client;
    // HTTP reports go to TrustedAnalyticsManager and not through LogEvent. The method is the fixed
    // text GET, since the source brings only host and path.
    On(client.HttpRequestStarted, [](Text host, Text path) { TrustedAnalyticsManager::HttpRequestStarted("GET", host, path); });
    On(client.HttpResponseArrived, [](const HttpResponseReport& report) {
        // A response without an error body is told with an empty one.
        TrustedAnalyticsManager::HttpResponseArrived("GET", report.host, report.path, report.time, NameOf(report.result),
                                                     report.statusCode, report.errorBody.value_or(""));
    });
}

void AnalyticsEventsListner::SetUserId(std::int64_t id) const {
    // An id of zero or less is ignored and leaves the hub's user as it was.
    if (id > 0) Hub().SetupUser(ToText(id));
}

void AnalyticsEventsListner::OnUserUpdated() const {
    const User& user = app->global().User;
    // The id is handed over before the properties of the same user are set.
    SetUserId(user.Auth.Puid);
    SetUserProperty("CurrentChildAgeCategory", ShortAgeText(user.Personal.AgeCategory()));
    SetUserProperty("ApplicationLanguage", NameOf(app->global().Language()));
}

void AnalyticsEventsListner::LogUserProperties() const {
    // The version is asked for only while the hub has none, and is put there before the properties
    // are read for the event, so the event carries it.
    if (DictUtils::SafeGet(Hub().UserProperties(), "loginSDKVersion").IsNull())
        Hub().CacheUserProperty("loginSDKVersion", app->services->accounts.MiroskVentrelVersion());
    LogEvent("UserProperties", Hub().UserProperties());
}

void AnalyticsEventsListner::OnSessionState(const mvu::Model& model) {
    // States other than these three leave CurrentScreen at its last value. For a web game it is
    // the id of the game.
    if (model.Is<mvu::Model::NotStarted>()) CurrentScreen = "Funnel";
    else if (model.Is<mvu::Model::OnCatalog>()) CurrentScreen = "OnCatalog";
    else if (const auto game = model.As<mvu::Model::WebGlGameSession>()) CurrentScreen = game->gameId;
}

void AnalyticsEventsListner::OnConfigUpdated(const SharedRemoteConfig& config, Text reason) const {
    // A copy of the tests and their groups, so that the reason can be added below without touching
    // the shared config.
    Parameters groups(config->Tests.begin(), config->Tests.end());
    // Runs before the reason is added; otherwise the reason would become a user property as if it
    // were a test.
    for (const auto& [test, group] : groups) Hub().SetUserProperty(test, group, true);
    DictUtils::SafeAdd(groups, "reason", reason);
    // Sent even when the config has no tests; then it carries the reason alone.
    LogEvent("ABTests", groups);

    Parameters parameters{{"reason", reason.empty() ? "reason_is_null_or_empty" : reason}};
    // Without a raw config the event still goes out, with an error in place of the pieces.
    if (config->RawClientCfg.IsNull()) parameters.emplace_back("error", "RemoteConfig is null!");
    else AddInPieces(parameters, "Config_{0:D2}", config->RawClientCfg.Compact());
    LogEvent("RemoteConfigUpdated", parameters);
}

void AnalyticsEventsListner::OnCommandsQueueLoaded(const CommandsQueue& queue, int textLength, int rawCount) const {
    std::vector<std::string> names;
    for (const CommandAction& action : queue.Queue()) names.push_back(action.Command->TypeName());
    // The text is clamped with a limit of 300, while the counts below still cover all commands. An
    // empty queue is told as "empty".
    const std::string commands = names.empty() ? "empty" : StringUtilities::Clamp(Join(names, "; "), 300, true);
    for (const std::string kind : {"Blocking", "NonBlocking"}) {
        // The queue's id must be the kind in lower case, so "nonblocking" sets the
        // CommandsQueue_NonBlocking properties. A queue with another id sets none, but its event
        // is still logged.
        if (queue.QueueId() != ToLower(kind)) continue;
        SetUserProperty("CommandsQueue_" + kind + "_Count", names.size());
        SetUserProperty("CommandsQueue_" + kind + "_Commands", commands);
        DebugTarv::Log(DebugTag::Client, Format("{0}Queue loaded: count={1}, commands={2}", kind, names.size(), commands));
    }
    LogEvent("CommandsQueueLoaded",
             {{"Id", queue.QueueId()}, {"StringLength", textLength}, {"RawAmount", rawCount}, {"CollapsedAmount", names.size()}});
}

void AnalyticsEventsListner::OnPushMessage(const MessagesListener::MessageData& message) {
    // The listener raises this on the thread that delivered the message, so two may arrive at
    // once. The lock keeps the check and the insertion together.
    const std::lock_guard held(pushIdsLock);
    // The insertion tells whether the id is new. A message delivered again with the same id is
    // dropped without an event.
    if (reportedPushIds.insert(message.MessageId).second)
        LogEvent("PushNotificationReceived", {message.RawData.begin(), message.RawData.end()});
}

}
