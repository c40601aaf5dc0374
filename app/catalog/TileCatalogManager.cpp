/*
 * Runs the catalog's scene from loading to launching a game. InjectDependencies makes the session
 * that the scene's parts share, and Startup then reads the configuration, builds the cells, places
 * the strip and opens the iris. From there the host's news about network and games is passed on to
 * the cells, scrolling hides the far ones, and a tap goes through HandleCellClick to a popup, a
 * download, a partner's link or Launch. What a tap leaves in storage and in the session's memory
 * decides where the next showing begins.
 */
#include "app/catalog/TileCatalogManager.h"
#include "app/catalog/TileCatalogSettings.h"
#include "app/catalog/islands/CatalogGuide.h"
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "app/catalog/scenery/Scenery.h"
#include "app/catalog/scrolling/PaginatorController.h"
#include "app/catalog/tiles/TileCatalogViewGenerator.h"
#include "app/texts/KeysetTexts.h"
#include "common/Exception.h"
#include "common/services/LocalizationProvider.h"
#include "common/widgets/ErrorPopup.h"
#include "common/widgets/Iris.h"
#include "engine/base/Log.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "kit/WebDownloader.h"

using namespace engine;
using namespace common;

namespace app::catalog {

using namespace TileCatalogSettings;

// A scroll position is stored as a whole number.
static constexpr float scrollPrecision = 100000;
// The catalog opens without its sounds rather than keep the child waiting on a slow line. They go on loading.
static constexpr float patienceForSounds = 1.5f;

void TileCatalogManager::Settings(SettingList& list) {
    list("_tileCatalogViewGenerator", _tileCatalogViewGenerator)("_islandsViewGenerator", _islandsViewGenerator);
    list("_guide", _guide)("_scroll", _scroll)("_paginator", _paginator)("_shroomMarker", _shroomMarker);
    list("_offlineIcon", _offlineIcon)("_offlineLabel", _offlineLabel)("_circleFader", _circleFader);
    list("_hand", _hand)("_camera", _camera)("_popupCanvas", _popupCanvas)("_vfxCatalog", _vfxCatalog);
    list.Operation("OnParentButton", [this] { OnParentButton(); });
}

void TileCatalogManager::InjectDependencies(const CatalogServices& services) {
    session = std::make_shared<CatalogSession>(services);
    // The hand has to be in the session before the parts receive it below.
    session->hand = _hand;
    // The memory outlasts this manager, so the loader is made just once: an effect chosen at a tap
    // is still pending when the catalog is shown again, and the shuffled order goes on.
    if (!session->memory->vfxLoader) session->memory->vfxLoader.emplace(_vfxCatalog);
    for (const Ref<CatalogPart>& part : object->Scene().FindAllBelow<CatalogPart>(Search::All)) part->InjectDependencies(session);
}

Task<> TileCatalogManager::Startup(CatalogStart start) {
    session->start = std::move(start);
    startReport.ConfigUrl = session->start.ConfigUrl;
    startReport.TimeLoadingBeforeInit = float(GetClock().realTime - _startTime);
    ReportStart("InitializationStart");
    GetScope().frameRate = 60;

    CatalogConfig config = co_await LoadConfig();
    // Started here and awaited after the sounds, so that the two waits overlap instead of adding
    // up. ResetFirstIslandOnce works on the loaded levels, and BuildView shows what the reset
    // leaves, which fixes the order of the steps below.
    const Task<> progress = session->progress.Initialize(session->progressProvider);
    co_await FirstOf(*this, PrepareSoundSystem(config.Sounds), RealSeconds(patienceForSounds));
    SetUpKeysetTexts(session->IsEnglish() ? Language::Eng : Language::Rus);
    _offlineLabel->text = LocalizationProvider::Localize("offline_label");
    co_await progress;
    ResetFirstIslandOnce();

    BuildView(std::move(config));
    co_await EndOfFrame(); // all is drawn once behind the iris, so that no island has to be rasterised while the strip glides
    _scroll->scrolled.Subscribe(*this, [this](Vector position) { OnScrollValueChanged(position.x); });
    PlaceStrip();
    // Has to follow PlaceStrip, because the pictures are sorted by their distance from where the
    // strip now stands.
    LoadPictures();
    if (session->start.OnInitializationComplete) session->start.OnInitializationComplete();

    startReport.TotalTimeLoading = float(GetClock().realTime - _startTime);
    // Time before init runs from Created to the start of Startup. If Created came at 10.0, Startup
    // at 10.4 and this line at 12.4, the total is 2.4 and the part after init 2.0.
    startReport.TimeLoadingAfterInit = startReport.TotalTimeLoading - startReport.TimeLoadingBeforeInit;
    startReport.FullCompletedIslandsCount = _islandsViewGenerator->FullCompletedIslandsCount();
    ReportStart("InitializationFinished");
    _circleFader->Open();
    _guide->AfterStartupLogic();
}

// A configuration given as text wins over the one that LoadConfigFunc would fetch. Text that
// cannot be read throws, which ends Startup before anything is built.
Task<CatalogConfig> TileCatalogManager::LoadConfig() {
    const CatalogStart& start = session->start;
    std::string text = start.ConfigJson;
    if (text.empty() && start.LoadConfigFunc) text = co_await start.LoadConfigFunc(start.ConfigUrl);
    const Result<CatalogConfig> config = FromJsonText<CatalogConfig>(text);
    if (!config) throw Exception("The catalog's configuration cannot be read: " + config.Why());
    // InitializationStart has been logged by now, so the name and version can reach only the
    // reports that follow it.
    session->report.ConfigName = config->Name;
    session->report.ConfigVersion = config->Version;
    co_return *config;
}

// Takes its own copy of the addresses, because Startup may stop waiting and move the configuration
// into BuildView while a download still runs here.
Task<> TileCatalogManager::PrepareSoundSystem(Json addresses) {
    if (addresses.IsNull()) co_return;
    const std::string language = ToLower(session->start.Language);
    try {
        std::optional<std::string> sounds;
        if (const Json* address = addresses.FindExact(language)) {
            sounds = co_await session->downloader->DownloadAsync<std::string>(address->AsText());
        } else {
            // Reached when the configuration has no address for the language. Every language but
            // "rus" then gets the English sounds.
            const std::string packaged = language == "rus" ? "catalog_rus_sounds" : "catalog_eng_sounds";
            sounds = GetScope().resources.Text(packaged);
            if (!sounds) LogError("[TileCatalogManager.PrepareSoundSystem] local sound config is null from path " + packaged);
        }
        if (IsNullOrEmpty(sounds)) co_return;
        session->sounds->AddModuleSounds(*sounds);
        co_await session->sounds->PreloadModuleSounds(*sounds);
    } catch (const std::exception& failure) {
        // A failure ends here as a log entry, so that missing sounds do not stop the catalog from
        // opening.
        LogError(std::string("[TileCatalogManager.PrepareSoundSystem] exception: ") + failure.what());
    }
}

// The first island was rebuilt in one update, and its old levels mean nothing on the new one. Only a device that comes from
// before that update may reset it: on any other, the account's level was earned on the new island.
void TileCatalogManager::ResetFirstIslandOnce() {
    if (session->storage->ReadBool(WAS_RESET_FIRST_ISLAND) == true) return;
    const CatalogStart& start = session->start;
    // "8.9.22" becomes 8922, which is below 8923 and allows the reset, while "8.9.23" does not. A
    // version that is empty or no number counts as 8923, so the level is kept.
    const int lastVersion = ParseInt(Replace(start.LastLaunchedVersion, ".", "")).value_or(NY_2024_25_UPDATE);
    if (start.LaunchAfterUpdate && lastVersion < NY_2024_25_UPDATE) session->progress.SetDefault(FIRST_ISLAND_ID, "0");
    // Set even when nothing was reset, so that a later update on this device leaves the level
    // alone.
    session->storage->SaveBool(WAS_RESET_FIRST_ISLAND, true);
}

void TileCatalogManager::BuildView(CatalogConfig config) {
    _visualItems = _tileCatalogViewGenerator->StartUp(std::move(config));
    for (const Ref<ICellItem>& item : _visualItems) item->clicked.Subscribe(*this, &TileCatalogManager::HandleCellClick);
    if (session->IsWinter())
        for (const Ref<WinterLook>& look : object->Scene().FindAllBelow<WinterLook>(Search::All)) look->PutOn();

    _guide->Setup();
    // The server's levels may arrive after the view is built. This redraws the islands when they
    // do.
    session->progress.changed.Subscribe(*this, [this] { _islandsViewGenerator->ShowStoredLevels(); });
    _shroomObserver.emplace(*_scroll, *_shroomMarker, [this] { session->report.LogEntireCatalogViewed(); });
    // Adds the sound and the report to a tap on a section's button and puts off the guide's next
    // hint. The strip is not moved from here.
    _paginator->OnSectionClicked.Subscribe(*this, [this](const PaginatorSection& section) {
        session->sounds->PlaySoundById("fx_click");
        session->report.LogProceedToSection("Tap", section.Header, section.Index);
        _guide->ResetIdleTimer();
    });
}

// Startup calls this twice. The first time there are no cells yet, so an empty list is stored,
// which counts as nothing stored; the second call writes the real one, and later showings keep it
// unless it was empty. Several tiles may lead to the same game, hence addOnce.
void TileCatalogManager::ReportStart(const std::string& action) {
    const auto addOnce = [](std::vector<std::string>& names, const std::string& name) {
        if (!std::ranges::count(names, name)) names.push_back(name);
    };
    for (const Ref<ICellItem>& item : _visualItems) {
        if (!item->Item().Target.Game || item->State() == CellState::None) continue;
        addOnce(startReport.GamesList, item->Item().Target.Name());
        if (item->State() == CellState::ReadyToRun) addOnce(startReport.GamesAvailableList, item->Item().Target.Name());
    }
    // What came with the app is what could be played when the catalog first stood.
    if (session->storage->ReadString(KEY_PRELOADED_GAMES).empty())
        session->storage->SaveString(KEY_PRELOADED_GAMES, Join(startReport.GamesAvailableList, ","));
    startReport.GamesPreloadedList = SplitNonEmpty(session->storage->ReadString(KEY_PRELOADED_GAMES), ",");
    session->report.LogInitialization(action, startReport);
}

// Where the child left it; but a new run begins at the home island, unless another waits for its gift.
void TileCatalogManager::PlaceStrip() {
    // Reads the old value and sets the new one in a single step, so the next showing in this run
    // takes the other branch.
    const bool firstShowing = !std::exchange(session->memory->wasShown, true);
    if (firstShowing && !_islandsViewGenerator->IslandDueToGrow()) {
        session->storage->RemoveInt(KEY_SCROLL_POSITION);
        _scroll->FirstSessionScroll();
    } else if (const std::optional<int> stored = session->storage->ReadInt(KEY_SCROLL_POSITION)) {
        // HandleCellClick stored the tapped cell's place as a whole number: 0.5 was saved as 50000
        // and becomes 0.5 again. The clamp keeps a place beyond either end from leaving the strip
        // out of bounds. With nothing stored the strip stays where it is.
        _scroll->GoToNormalized(std::clamp(float(*stored) / scrollPrecision, 0.f, 1.f), PositionUpdateSource::Reset, true);
    }
    HideFarItems();
}

// The nearest first, or a child who comes back to the far end of a long strip would find empty frames.
void TileCatalogManager::LoadPictures() {
    // Sorts a copy, so _visualItems keeps the order in which the generator gave it.
    std::vector<Ref<ICellItem>> items = _visualItems;
    std::ranges::stable_sort(items, {}, [this](const Ref<ICellItem>& item) {
        return std::abs(_scroll->GetNormalizedOffset(item->object->WorldPosition().x));
    });
    for (const Ref<ICellItem>& item : items) item->LoadPicture();
}

void TileCatalogManager::OnScrollValueChanged(float position) {
    // Compares with the last accepted position, not the last reported one, so small steps add up:
    // after 0.5, a report of 0.505 is dropped and 0.512 passes. The starting value of -100 lets
    // the first report through.
    if (std::abs(position - _xScrollPosition) <= 0.01f) return;
    _xScrollPosition = position;
    HideFarItems();
    _guide->ResetIdleTimer();
}

void TileCatalogManager::HideFarItems() {
    const View view = _camera->GetView();
    for (const Ref<ICellItem>& item : _visualItems) {
        const float x = view.WorldToViewport(item->object->WorldPosition()).x;
        // The view spans 0 to 1, and half a view is added on each side: a cell at -0.4 stays
        // visible, one at 1.6 is hidden. The test uses the cell's own position, so the margin also
        // covers cells that reach into view from outside.
        item->SetViewVisible(x > -0.5f && x < 1.5f);
    }
}

void TileCatalogManager::ConnectionStatusChanged(bool isOnline) {
    startReport.IsInternet = isOnline;
    _offlineIcon->SetActive(!isOnline);
    for (const Ref<ICellItem>& item : _visualItems) item->ConnectionStatusChanged(isOnline);
}

void TileCatalogManager::GameStatusChanged(const std::string& gameId, const GameStatus& status) {
    for (const Ref<ICellItem>& item : _visualItems) item->GameStatusChanged(gameId, status);
}

template <class Popup> void TileCatalogManager::ShowPopup() {
    if (session->popups) PopupExtensions::Show<Popup>(*session->popups, session->report.Context());
}

void TileCatalogManager::ShowTrouble() {
    if (!session->popups) return;
    const Ref<IssueWithAddressablesGamePopup> said = session->popups->Provide<IssueWithAddressablesGamePopup>();
    // HandleCellClick shows this popup just before it calls OnDownloadAction. A host that answers
    // a failed download with ShowTrouble must not lay a second popup over it.
    if (said && said->object->Active()) return;
    if (session->start.HasNoNetwork && session->start.HasNoNetwork()) ShowPopup<OfflinePopup>();
    else ShowPopup<SomeIssuePopup>();
}

// The order of the cases matters: a cell that is offline and also lacks its pack says that it is
// offline. A cell that is downloading, or whose tile has no target, matches no case, so its tap
// gives the click sound and stores the place but leads nowhere.
void TileCatalogManager::HandleCellClick(ICellItem& cell) {
    if (_circleFader->Closed()) return; // a second finger
    const Item& tile = cell.Item();
    const auto* island = dynamic_cast<IslandView*>(&cell);
    const CatalogAnalytics& report = session->report;
    if (island) report.LogIsland(tile.Target.Name(), cell.TileIdx, island->Progress());

    session->sounds->PlaySoundById("fx_click");
    ResourcesGroupLoader& celebration = *session->memory->vfxLoader;
    // Must come before the TileTap is made, which reports whether an effect is pending. A tile
    // without an effect passes an empty name and so clears the one left by an earlier tap.
    celebration.SetPendingGroup(tile.FX ? tile.FX->Name : "");
    const float position = _scroll->WorldToNormalizedPosition(cell.object->WorldPosition().x);
    session->storage->SaveInt(KEY_SCROLL_POSITION, int(position * scrollPrecision));

    const TileTap tap{tile.Target.Name(), cell.SectionName, cell.SectionIdx, cell.TileIdx, false, celebration.HasPendingGroup()};
    if (!cell.IsOnline()) {
        report.LogWifi(tap);
        ShowPopup<OfflinePopup>();
    } else if (!cell.AddressableAvailable()) {
        report.LogAddressablesGameUnavailable(tap);
        ShowPopup<IssueWithAddressablesGamePopup>();
        if (session->start.OnDownloadAction) session->start.OnDownloadAction(tile.Target.Game->GameId); // it may help by now
    } else if (tile.Target.Partner) {
        report.LogGame(tap);
        OpenPartner(*tile.Target.Partner);
    } else if (cell.State() == CellState::NeedDownload) {
        report.LogDownloadGame(tap);
        if (session->start.OnDownloadAction) session->start.OnDownloadAction(tile.Target.Game->GameId);
    } else if (tile.Target.Game && cell.State() != CellState::Downloading) {
        // An ordinary tile clears the last island, or a win in its game would make that island
        // grow.
        _islandsViewGenerator->SetLastIsland(island ? island->IslandType() : "");
        if (!island) {
            report.LogGame(tap);
            // Kept for the last-game tile of a later showing. Games started from an island are not
            // stored.
            session->storage->SaveString(LAST_LAUNCHED_GAME_TILE_DATA, ToJsonText(tile));
        }
        Launch(*tile.Target.Game, cell.GameParams());
    }
}

void TileCatalogManager::OpenPartner(const TargetPartner& partner) {
    const CatalogStart& host = session->start;
    if (host.SendPromoInteraction) host.SendPromoInteraction(partner.Name);
    // Holds the storage itself and not this manager, because the host may call it after the
    // catalog has gone.
    const auto onOpened = [storage = session->storage] { storage->SaveInt(FIRST_TAP_ON_CROSS_PROMO_SESSION_INDEX, -1); };
    if (host.OnOpenExternalLink) host.OnOpenExternalLink(partner.ExternalLink, onOpened, "TileCatalog");
}

// HandleCellClick does not wait for this, so the game and its parameters are copies that last
// through the waits. After a successful launch the iris stays closed, which also makes
// HandleCellClick ignore further taps. If the host refuses, or there is no host to launch
// anything, it opens again.
Task<> TileCatalogManager::Launch(TargetGame game, Json gameParams) {
    co_await _circleFader->Close();
    if (const auto launch = session->start.OnLaunchAction) {
        if (co_await launch(game.GameId, game.ConfigUrl, gameParams)) co_return;
        ShowTrouble(); // a catalog from the server may name games that only a newer app has
    } else {
        Log("[CellItem.DefaultOnClick] gameId: " + game.GameId + "; configUrl: " + game.ConfigUrl +
            ", gameParams: " + gameParams.Compact());
        co_await RealSeconds(3);
    }
    _circleFader->Open();
}

void TileCatalogManager::OnParentButton() {
    session->sounds->PlaySoundById("fx_catalog_lock");
    if (session->start.OnClickParentButtonAction) session->start.OnClickParentButtonAction();
    session->report.LogParentMenuClicked();
}

}
