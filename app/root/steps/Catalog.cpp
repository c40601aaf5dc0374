// The catalog and its gifts.
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/analytics/AnalyticsSources.h"
#include "app/backend/Commands.h"
#include "app/backend/StepOutcome.h"
#include "app/catalog/host/TileCatalogSoundPlayer.h"
#include "app/device/ApplicationHelper.h"
#include "app/hosting/GameSession.h"
#include "app/loop/AppAnalytics.h"
#include "app/root/steps/Steps.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace app {

namespace {

using Text = const std::string&;

void InitializeMeta(AppManager& app) {
    const bool onMap = app.services->config.Config()->Client.GameMap.Active;
    app.services->gifts.Init(GameSession::CurrentAccount(), onMap ? MetaType::Map : MetaType::Catalog);
}

Task<std::optional<std::string>> FetchBackendConfig(AppManager&) {
    co_return (co_await SendAndWait(std::make_shared<ComLintaroCatalogGetJson>())).value;
}

// At a first start, the packaged catalog and its pictures may still be on their way into the cache.
Task<std::optional<std::string>> LoadConfig(AppManager& app, std::string url) {
    co_await app.services->webContent.localAssets.FirstListHandled();
    co_return co_await EmbeddedWebServerComponent::Instance()->GetString(url);
}

GameStatuses AllStatuses(GameHosting& hosting) {
    GameStatuses all = hosting.addressables.GetAdressablesGameStatuses();
    std::ranges::copy(hosting.statuses.GetStatusesDict(), std::inserter(all, all.end()));
    return all;
}

void ShowAccountPopup(Services& services) {
    MiroskMessengerInitializer::Instance->IgnoreContext = true;
    services.onboarding->ShowAccountPopup([] { MiroskMessengerInitializer::Instance->IgnoreContext = false; });
}

CatalogHost HostIn(AppManager& app) {
    Services& services = *app.services;
    return {
        .downloader = std::make_shared<kit::WebDownloader>(services.gameDownloads),
        .Config = [&] { return services.config.Config()->Client.TileCatalogConfig; },
        .Language = [&] { return NameOf(app.global().Language()); },
        .IsFeatureEnabled =
            [&](std::string_view name) {
                return services.featureFlags.IsFeatureEnabled(name) || std::ranges::count(services.options.features, name) > 0;
            },
        .IsOnCatalog = [&] { return services.session.Model().Is<mvu::Model::OnCatalog>(); },
        .Progress = [&] { return services.ProgressOf(GameSession::CurrentAccount()); },
        .FetchBackendConfig = [&] { return FetchBackendConfig(app); },
        .LoadConfig = [&](Text url) { return LoadConfig(app, url); },
        .Statuses = [&] { return AllStatuses(services.hosting); },
        .DownloadPack = [&](Text gameId) { services.hosting.addressables.DownloadAssets(gameId); },
        .ShowConfigError = [&] { services.windowFactory->ShowError(); },
        .ShowAccountPopup = [&] { ShowAccountPopup(services); },
        .OpenSupport = [] { MiroskMessengerInitializer::Instance->RunWebView(); },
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
    catalog.host = HostIn(app);
    catalog.AnalyticsEvent.Subscribe(app, [&](Text name, const auto& values) { services.analyticsHub.LogEvent(name, values); });
    catalog.FirstInitialized.Subscribe(app, [] { AppAnalytics::LogCheckPoint("CatalogInitializationFinished"); });

    services.hosting.popupSounds = std::make_shared<TileCatalogSoundPlayer>();
    services.hosting.session.GetCatalogCamera = [&] { return catalog.GetCatalogCamera(); };
    services.hosting.session.RunCatalog = [&](GameConnectionStatus status) {
        ActivityBlockerAnalyticsEvents::Scene = "Catalog";
        CatalogAnalyticsEvents::RaiseTileCatalogShownEvent();
        return catalog.RunCatalog(status);
    };
    app.On<Cmd::InitializeMeta>(InitializeMeta);
}

}
