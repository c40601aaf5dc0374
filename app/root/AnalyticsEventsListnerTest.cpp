/*
 * Starts the whole app, raises its real event sources and listens at the analytics hub, so the
 * path from a source through the listener to the hub is tested as one piece. The first test walks
 * a table of sources and expected events. The others look at the user's properties, at the file an
 * idle app writes, and at what arrives under the name Debug. Told and expected events pass through
 * the same helper before they are compared. Each test has an app of its own and brings it to the
 * catalog before it begins.
 */
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/analytics/AnalyticsFile.h"
#include "app/analytics/AnalyticsSources.h"
#include "app/reminders/RemoteMessages.h"
#include "app/root/testing/TestApp.h"
#include "app/sound/VolumeManager.h"
#include "app/ui/gate/ParentControlScreen.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/rating/RateAppController.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "common/log/Assert.h"
#include "common/runtime/ApplicationMemoryUsageManager.h"
#include "engine/storage/Files.h"
#include "kit/minigame/MiniGameBase.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using common::EventParameters;

namespace {

using Told = std::pair<std::string, std::map<std::string, std::string>>;

// In any order, and with each value as JSON.
Told Telling(const std::string& name, const EventParameters& parameters) {
    // The map sorts the keys, so the order in which a handler lists its parameters doesn't matter.
    // Compact JSON keeps the type visible: the number 2 becomes 2, while the text "2" keeps its
    // quotes, so a change of type fails a comparison.
    Told told{name, {}};
    for (const auto& [key, value] : parameters) told.second[key] = value.Compact();
    return told;
}

}

// Whoever reads the events knows them by these names, keys and stand-ins.
TEST(Analytics, HasOneNameForEverythingThatTheAppTells) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    Services& services = app.services();
    StartUpEvents& start = services.events;
    MiroskManager& signIn = services.signIn;
    AndroidShortcutManager& shortcuts = services.shortcuts;
    DeepLinkManager& links = services.deepLinks;
    AddressablesManager& packs = services.hosting.addressables;
    // Raised twice with the same content: once by its row in the table, and once more after the
    // loop to see that the repeat is dropped.
    const auto push = [] { FbCloudMessagingController::Instance().MessageReceived.Raise({"a push", {{"trigger", "t"}}}); };

    // The focus events carry a start time that goes no further than the hour, in UTC, so their
    // expected text has to be put together at run time.
    const std::string hour = DateTime::UtcNow().ToString("yyyy-MM-dd'T'HH");
    const std::tuple<std::function<void()>, const char*, std::string> cases[] = {
        {[&] { start.FirstAppStart.Raise(); }, "FirstAppStart", "{}"},
        {[&] { start.AnalyticsSessionInfo.Raise(7); }, "SessionInfo", R"({"Number": 7})"},
        {[&] { start.DeleteBackupDirectory.Raise(); }, "BackupSystem", R"({"Action": "DeleteBackupDirectory"})"},
        {[&] { start.PushPayloadReceived.Raise(""); }, "PushPayloadReceived", R"({"NotificationKey": "IsNullOrEmpty"})"},
        {[&] {
             // This source brings the event name along with the parameters, so both must come out
             // just as they were raised.
             start.LogEvent.Raise("DropToken", {{"Action", "StartDrop"}});
         },
         "DropToken", R"({"Action": "StartDrop"})"},
        {[] { common::ApplicationMemoryUsageManager::OnMemoryUsageChanged().Raise(MemoryUsage::High); }, "OnMemoryUsageChanged",
         R"({"MemoryUsage": "High"})"},
        {[] { VolumeManager::Instance().OnVolumeChanged.Raise(0.5f); }, "VolumeChanged", R"({"Volume": 0.5})"},
        {[&] { services.networking.ConnectionStatusManager().ConnectionStatusChanged.Raise(GameConnectionStatus::Online, ""); },
         "ConnectionStatusChanged", R"({"status": "Online", "reason": "IsNullOrEmpty"})"},
        {[&] { app->SetFocus(false); }, "Game-UnFocus", R"({"ChildAge": "None", "Start time": ")" + hour + "\"}"},
        {[&] { app->SetFocus(true); }, "Game-Focus", R"({"ChildAge": "None", "Start time": ")" + hour + "\"}"},
        {[] { common::Assert::OnLogsSend().Raise("no list", "Init"); }, "AssertionFailed",
         R"({"Message": "no list", "Trace": "Init"})"},

        {[] {
             // The source brings its parameters ready made. Only the event name is added on the
             // way, so State must arrive untouched.
             ActivityBlockerAnalyticsEvents::TimerTapEvent.Raise({{"State", "Off"}});
         },
         "TimerTap", R"({"State": "Off"})"},
        {[] {
             ActivityBlockerAnalyticsEvents::TimerEvent.Raise({{"Action", "Set"}});
         },
         "Timer", R"({"Action": "Set"})"},
        {[&] { signIn.OnAuthStart.Raise(); }, "MiroskAuth", R"({"Action": "Start"})"},
        {[&] { signIn.OnTokenReceived.Raise(); }, "MiroskAuth", R"({"Action": "TokenReceived"})"},
        {[&] { signIn.OnAuthError.Raise(""); }, "MiroskAuth",
         R"({"Action": "Error", "ErrorMessage": "MiroskManagerOnAuthError_empty_msg"})"},
        {[&] { signIn.OnAuthStatusReceived.Raise(""); }, "MiroskAuth", R"({"Action": "Status", "Status": "empty_status"})"},

        {[&] { services.scenes.LoadingSceneStartLoading.Raise(); }, "Loading", R"({"Action": "Start"})"},
        {[] { RateAppController::AnalyticsRatingPosted.Raise(4); }, "Show-Rating", R"({"Type": "Android", "Rate": 4})"},
        {[] { UIMessageWindowScreen::OnShowMessage.Raise("Hello"); }, "Show-Message", R"({"Text": "Hello"})"},
        {[] { ParentControlScreen::AnalyticsShow.Raise("Gate", false); }, "Parent-Menu", R"({"Name": "Gate", "Action": "Exit"})"},
        {[] { kit::MiniGameBase::QuestionClicked.Raise(); }, "Show-Tutor", R"({"Type": "Help"})"},
        {[] { CatalogAnalyticsEvents::RaiseTileCatalogShownEvent(); }, "Main-Catalog", "{}"},
        {[] { CatalogAnalyticsEvents::RaiseMinigameTapped("dig", {}); }, "Content-Tap",
         R"({"GameType": "Game", "GameName": "dig", "GameStatus": true})"},
        {[] {
             // The game's parameters are told twice. GameParams joins them as lines of "key =
             // value" and keeps the key's blanks, hence two spaces before the equals sign after
             // Gamer. The key Gamer also becomes a parameter of its own, with its blanks trimmed
             // and the number 2 turned into the text "2", while the key a stays in the joined text
             // only.
             CatalogAnalyticsEvents::RaiseMinigameTapped("dig", {{" Gamer ", 2}, {"a", "b"}});
         },
         "Content-Tap",
         R"({"GameType": "Game", "GameName": "dig", "GameStatus": true, "GameParams": " Gamer  = 2\na = b", "Gamer": "2"})"},

        {[&] { shortcuts.OnExtraDataReceived.Raise(" "); }, "ShortcutExtraData", R"({"data": "unknown_data"})"},
        {[&] { shortcuts.OnStartMakeShortcut.Raise("", "icon", ""); }, "ShortcutAndroid",
         R"({"Action": "Start", "extraValue": "unknown_extraValue", "iconUrl": "icon", "shortLabel": "unknown_shortLabel"})"},
        {[&] { shortcuts.OnMakeShortcutResultReceived.Raise(true, ""); }, "EntityIcon",
         R"({"Action": "Added", "Name": "unknown_essenceName", "success": "True"})"},
        {[&] { links.OnProcessShortcutExtraData.Raise("RunGame", "maze"); }, "EntityIcon",
         R"({"Action": "RunGame", "Name": "maze"})"},
        {[&] { links.OnProcessDeeplinkAbsoluteUrl.Raise("app://x"); }, "ProcessDeeplink", R"({"AbsoluteUrl": "app://x"})"},
        {[&] { links.OnStoreEventLaunch.Raise("promo", "", false); }, "StoreEventLaunch",
         R"({"Type": "promo", "Name": "unknown_name", "isInstall": "False"})"},

        {[&] { services.reminders.NotificationScheduled.Raise("third-day-push"); }, "NotificationScheduled",
         R"({"NotificationId": "third-day-push"})"},
        {[&] { services.reminders.ScheduledNotificationCanceled.Raise(""); }, "ScheduledNotificationCanceled",
         R"({"NotificationId": "OnScheduledNotificationCanceled_empty_data"})"},
        {[&] { services.permissions.OnPermissionsEvent.Raise("Push", PermissionController::AnalyticEventType::Access); },
         "Permission", R"({"Type": "Push", "Action": 1})"},
        {push, "PushNotificationReceived", R"({"trigger": "t"})"},

        {[] { EmbeddedWebServerComponent::Instance()->cache.OnBackupRequested.Raise("http://a"); }, "BackupSystem",
         R"({"Action": "FileFromBackupRequested", "Url": "http://a"})"},
        {[] { WebServerMessageHandler::OnTryRemoveFile.Raise("http://a"); }, "TryRemoveFile", R"({"Url": "http://a"})"},
        {[] { CapablilitiWebViewController::OnDataLoaded.Raise({.UserAgent = "agent", .Unsupported = {"webgl2"}}); },
         "WEBVIEW_CAPABILITIES", R"({"Webview_webgl2": false, "userAgent": "agent"})"},
        {[&] { packs.OnCacheCleared.Raise(); }, "AddressablesSystem", R"({"Action": "CacheCleared"})"},
        {[&] { packs.OnClearCacheError.Raise("why"); }, "AddressablesSystem",
         R"({"Action": "CacheClearError", "ErrorMessage": "why"})"},
        {[&] { packs.OnLoadCatalogs.Raise("list"); }, "AddressablesSystem", R"({"Action": "LoadCatalogs", "Info": "list"})"},
        {[&] { packs.OnCatalogLoaded.Raise("http://a"); }, "AddressablesSystem",
         R"({"Action": "CatalogLoaded", "url": "http://a"})"},
        {[&] { packs.OnLoadCatalogsError.Raise("why"); }, "AddressablesSystem",
         R"({"Action": "LoadCatalogsError", "ErrorMessage": "why"})"},
        {[&] { packs.IsNeedDownloadAsset.Raise("cats", true, "12"); }, "AddressablesSystem",
         R"({"Action": "IsNeedDownloadAsset", "AssetId": "cats", "NeedDownloadFlag": "True", "Size": "12"})"},
        {[&] { packs.OnStartDownloadAsset.Raise("cats"); }, "AddressablesSystem",
         R"({"Action": "StartDownloadAsset", "AssetId": "cats"})"},
        {[&] { packs.OnEndDownloadAsset.Raise("cats", false); }, "AddressablesSystem",
         R"({"Action": "EndDownloadAsset", "AssetId": "cats", "NeedDownloadFlag": "False"})"},
        {[&] {
             // Unlike the other sources of the same manager in this table, this one has an event
             // name of its own and no Action, and passes on the parameters it was given.
             packs.DownloadingFailed.Raise({{"url", "http://a"}});
         },
         "DownloadError", R"({"url": "http://a"})"},
    };
    // A list, because one act may cause several events. It is declared before the subscription
    // whose handler writes to it, so it is destroyed after it.
    std::vector<Told> heard;
    // The subscription has to stay in a variable, since it lasts only as long as something holds
    // it.
    const SharedSubscription listening = services.analyticsHub.OnLogEvent.Subscribe(
        [&](const std::string& name, const EventParameters& parameters) { heard.push_back(Telling(name, parameters)); });
    for (const auto& [happen, name, parameters] : cases) {
        // Several rows share a name, such as MiroskAuth or AddressablesSystem. Without this, an
        // event of an earlier row could still be in the list when a later one is checked.
        heard.clear();
        happen();
        // Only asks that the expected event is among those heard, so an act may tell other events
        // too. An extra or missing parameter in the event itself still fails, because the whole
        // map is compared.
        EXPECT_THAT(heard, testing::Contains(Telling(name, Json::Parse(parameters)->Entries()))) << name;
    }
    // Relies on the push row having run in the loop: if that row goes, the raise below becomes the
    // first one and is reported.
    heard.clear();
    push();
    EXPECT_TRUE(heard.empty()) << "a push is reported once";
}

TEST(Analytics, KeepsWhatTheAppTellsOfItsUser) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    StartUpEvents& start = app.services().events;
    ConnectionStatusManager& connection = app.services().networking.ConnectionStatusManager();
    // The offset is given as a whole number but kept as a floating one, which is why "-300.0" is
    // expected below.
    start.UserTimeZoneFetched.Raise(-300);
    start.TrevaskInstalled.Raise(true);
    // A false answer is kept as well, as the text "False", rather than leaving the property out.
    start.OlminuInstalled.Raise(false);
    connection.WifiStatusFetched.Raise(true);
    User user;
    user.Auth.Puid = 42;
    // Counted back from today, so the child's age doesn't change with the date of the run: 1600
    // days are about 4.4 years, which gives the category "45" below.
    user.Personal.BirthDate = DateTime::Now().AddDays(-1600);
    // The user goes in as a message to the loop, not by an event. No frame is played before the
    // properties are read, so they must be in place once this call is done.
    app.root().msgs().updateUser(user);

    const auto properties = Telling("", app.services().analyticsHub.UserProperties()).second;
    // The values are compact JSON, so a text shows its inner quotes and a flag or number doesn't:
    // has_trevaski is the text "True", while is_wifi is a bare true. Language, store and the
    // command queue are not set by this test; the running app supplies them.
    const std::pair<const char*, const char*> expected[] = {{"UserTimeZone", "-300.0"},
                                                            {"has_trevaski", "\"True\""},
                                                            {"has_olminu", "\"False\""},
                                                            {"is_wifi", "true"},
                                                            {"CurrentChildAgeCategory", "\"45\""},
                                                            {"ApplicationLanguage", "\"Eng\""},
                                                            {"MiroskID", "42"},
                                                            {"Store", "\"Native\""},
                                                            {"CommandsQueue_Blocking_Count", "0"},
                                                            {"CommandsQueue_NonBlocking_Commands", "\"empty\""}};
    // at() throws for a missing key, so a property that was never set fails the test instead of
    // passing as an empty value.
    for (const auto& [name, value] : expected) EXPECT_EQ(properties.at(name), value) << name;
}

TEST(Analytics, AnOpenAppThatNobodyTouchesWritesNothing) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    // Reads the file anew at each call, and takes a file that can't be read as empty.
    const auto written = [] { return ReadFile(AnalyticsFile::Path()).Or(""); };
    app.Play(120); // until the finger has shown what to do
    const std::string before = written();
    // Shows that events do reach the file. Otherwise the last check would also pass in an app that
    // writes nothing at all.
    EXPECT_NE(before, "");
    app.Play(300);
    // Cuts off what was there before, so a failure prints just the new lines. This counts on the
    // file only growing: substr throws if it has become shorter than before.
    EXPECT_EQ(written().substr(before.size()), "");
}

TEST(Analytics, HasTheLinesThatSupportNeedsAndNoTraces) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    std::string lines;
    const SharedSubscription listening =
        app.services().analyticsHub.OnLogEvent.Subscribe([&](const std::string& name, const EventParameters& parameters) {
            // Keeps the parameters of Debug events only, so other events that the steps below
            // cause don't disturb the check for an empty text.
            if (name == "Debug") lines += Json(parameters).Compact();
        });
    app.root().msgs().updateUser({});
    // Must come before the broken configuration is parsed, because that adds a line to the same
    // text.
    EXPECT_EQ(lines, "") << "each move of the loops is a trace";
    EXPECT_FALSE(RemoteConfig::CreateFromString("no configuration"));
    EXPECT_THAT(lines, testing::HasSubstr("PARSE REMOTE CONFIG"));
}
