// The catalog and its gifts.
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/analytics/AnalyticsSources.h"
#include "app/backend/Commands.h"
#include "app/backend/ProgressCopies.h"
#include "app/backend/StepOutcome.h"
#include "app/catalog/config/CatalogConfig.h"
#include "app/catalog/host/TileCatalogSoundPlayer.h"
#include "app/content/PackagedContent.h"
#include "app/content/UrlProtocols.h"
#include "app/device/ApplicationHelper.h"
#include "app/hosting/GameSession.h"
#include "app/loop/AppAnalytics.h"
#include "app/root/steps/Steps.h"
#include "app/webserver/WebServerCacheHandler.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "kit/WebDownloader.h"

using namespace engine;
using common::SystemUtils::TryReadFileTextAsync;

namespace app {

namespace {

using Text = const std::string&;

// Reads the configuration in force, so one must be loaded or generated before. The account is the
// one of this moment; after a guest signs in, HandleVentrelChanged restarts the gifts and sends
// reinitializeMeta.
void InitializeMeta(AppManager& app) {
    const bool onMap = app.services->config.Config()->Client.GameMap.Active;
    app.services->gifts.Init(GameSession::CurrentAccount(), onMap ? MetaType::Map : MetaType::Catalog);
}

// The one test of a usable catalog for the back end's answer, the packaged file and the download
// alike. It reads the whole text and throws the result away, keeping only whether it could be
// read.
bool IsCatalog(Text text) {
    return catalog::CatalogConfig::Read(text).has_value();
}

Task<std::optional<std::string>> FetchBackendConfig(AppManager& app) {
    const auto request = SendAndWait(std::make_shared<ComLintaroCatalogGetJson>());
    const bool answered = co_await app.services->patience.Await(Task<>(request));
    // Patience that has run out and an answer without a value look the same from here on: there is
    // nothing new, and the choice is left to what is known.
    const std::optional<std::string> newest = answered ? request.Answer().value : std::nullopt;
    co_return app.services->content.known.Choose("catalog", newest, IsCatalog);
}

// The packaged one is read where it lies, so that neither a full disk nor a damaged copy can keep it from the child.
Task<std::optional<std::string>> LoadConfig(AppManager& app, std::string url) {
    // There are two ways through. An address under the backup cache is read from the package
    // without the network; any other is resolved and downloaded. Both check the text with
    // IsCatalog.
    LastKnownGood& known = app.services->content.known;
    // The slash belongs to the prefix, so that a folder whose name merely begins like the cache's
    // does not match. For the cache's name followed by "/a/b.json", Find gets "a/b.json".
    const std::string backup = WebServerCacheHandler::BackupCache + std::string("/");
    if (url.starts_with(backup)) {
        const auto file = PackagedContent::Find(url.substr(backup.size()));
        const std::optional<std::string> text = file ? co_await TryReadFileTextAsync(*file) : std::nullopt;
        // A file that is not found, not readable or not a catalog ends the same way: known is
        // asked with nothing new to offer.
        if (!text || !IsCatalog(*text)) co_return known.Choose(url, std::nullopt, IsCatalog);
        // The result is not looked at, since the text has passed the test and is returned whether
        // or not known can keep it.
        known.TryUse(url, *text);
        co_return text;
    }
    const Result<std::string> address = UrlProtocols::AddressOf(url);
    // An address that cannot be resolved gives no text at once, and no request is made.
    if (!address) co_return std::nullopt;
    NetworkPatience& patience = app.services->patience;
    // The limit is what Left() gives at this moment, not a fixed number of seconds.
    co_return co_await patience.Count(app.services->content.configs.LoadText(*address, IsCatalog, patience.Left()));
}

// Merges the statuses of asset packs with those of the other games. Inserting into a map does not
// overwrite, so for a game in both, the asset pack's status stays.
GameStatuses AllStatuses(GameHosting& hosting) {
    GameStatuses all = hosting.addressables.GetAdressablesGameStatuses();
    std::ranges::copy(hosting.statuses.GetStatusesDict(), std::inserter(all, all.end()));
    return all;
}

// The flag goes up before the popup is shown and comes down only in the popup's callback, so a
// path that closes the popup without the callback would leave it up.
void ShowAccountPopup(Services& services) {
    MiroskMessengerInitializer::Instance->IgnoreContext = true;
    services.onboarding->ShowAccountPopup([] { MiroskMessengerInitializer::Instance->IgnoreContext = false; });
}

// Apart from the downloader, which is made here, the entries are functions that ask when called,
// so Config, Language and Progress follow a new configuration, language or account. They outlive
// this call and hold references to the app and its services, which must therefore outlive the
// catalog's use of them.
CatalogHost HostIn(AppManager& app) {
    Services& services = *app.services;
    return {
        .downloader = std::make_shared<kit::WebDownloader>(services.gameDownloads),
        .Config = [&] { return services.config.Config()->Client.TileCatalogConfig; },
        .Language = [&] { return NameOf(app.global().Language()); },
        .IsFeatureEnabled =
            [&](std::string_view name) {
                // Either source is enough. A name listed in the options is on even if the flags
                // say no, and the options cannot turn a feature off.
                return services.featureFlags.IsFeatureEnabled(name) || std::ranges::count(services.options.features, name) > 0;
            },
        .IsOnCatalog = [&] { return services.session.Model().Is<mvu::Model::OnCatalog>(); },
        .HasNoNetwork = [&connection = services.networking.ConnectionStatusManager()] { return connection.LatestProbeFailed(); },
        .Progress = [&] { return services.ProgressOf(GameSession::CurrentAccount()); },
        .FetchBackendConfig = [&] { return FetchBackendConfig(app); },
        .LoadConfig = [&](Text url) { return LoadConfig(app, url); },
        .Statuses = [&] { return AllStatuses(services.hosting); },
        .DownloadPack = [&](Text gameId) { services.hosting.addressables.DownloadAssets(gameId); },
        .CheckPacks = [&] { services.hosting.addressables.CheckCatalogsSometimes(); },
        .ShowAccountPopup = [&] { ShowAccountPopup(services); },
        .OpenSupport = [] { MiroskMessengerInitializer::Instance->RunWebView(); },
        .OfferRestart = [&] { OfferRestart(app); },
        .ShowParentalGate = [&](Text place,
                                auto onPassed) { services.windowFactory->ShowParentControlPopup({}, onPassed, place); },
        .OpenUrl = ApplicationHelper::OpenUrl,
        .SendPromoInteraction = [&](Text promoId) { services.backend->SendPromoInteraction(promoId); },
    };
}

}

void ConnectCatalog(AppManager& app) {
    Services& services = *app.services;
    TileCatalogInitializer& catalog = services.catalog;
    // Set before the subscriptions, because reportDownload asks this host whether the catalog is
    // open.
    catalog.host = HostIn(app);
    catalog.AnalyticsEvent.Subscribe(app, [&](Text name, const auto& values) { services.analyticsHub.LogEvent(name, values); });
    catalog.FirstInitialized.Subscribe(app, [] { AppAnalytics::LogCheckPoint("CatalogInitializationFinished"); });

    // A failed launch is reported wherever the player is, unlike a failed download below.
    services.hosting.session.LaunchFailed.Subscribe(app, [&] { catalog.ReportTrouble(); });
    // Who plays something else by now has forgotten the download.
    const auto reportDownload = [&] {
        if (catalog.host.IsOnCatalog()) catalog.ReportTrouble();
    };
    services.hosting.downloader.DownloadFailed.Subscribe(app, reportDownload);
    services.hosting.addressables.DownloadFailed.Subscribe(app, reportDownload);

    services.hosting.popupSounds = std::make_shared<TileCatalogSoundPlayer>();
    services.hosting.session.GetCatalogCamera = [&] { return catalog.GetCatalogCamera(); };
    // The scene is set and the event raised before the catalog runs, so what the catalog reports
    // while it starts already falls under "Catalog".
    services.hosting.session.RunCatalog = [&](GameConnectionStatus status) {
        ActivityBlockerAnalyticsEvents::Scene = "Catalog";
        CatalogAnalyticsEvents::RaiseTileCatalogShownEvent();
        return catalog.RunCatalog(status);
    };
    // StartHasArrived is the counterpart of StartBegins in LoadRemoteConfig. Progress that waits
    // is then sent for the account of this moment, not the one the start began with.
    catalog.Opened.Subscribe(app, [&] {
        services.content.known.StartHasArrived();
        ProgressCopies::SendWhatWaits(GameSession::CurrentAccount());
    });
    app.On<Cmd::InitializeMeta>(InitializeMeta);
}

}
