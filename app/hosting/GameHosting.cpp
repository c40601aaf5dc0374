/*
 * Ties the parts that host games together and connects them to the pages. The constructor sends
 * status changes from both the web games and the packs through one broadcast, so pages hear of
 * them in the same form. Serve fills the page host's slots with functions that look up games,
 * report taps and store progress. Progress is kept under the session of the view that asked, not
 * of whichever game happens to be visible.
 */
#include "app/hosting/GameHosting.h"
#include "app/analytics/AnalyticsSources.h"
#include "app/content/ContentStore.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameSession.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/hosting/webgames/WebGlGameWebViewController.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/messages/PageHost.h"
#include "app/records/MiniGameType.h"
#include "app/webcontent/WebContent.h"
#include "engine/scene/Components.h"

using namespace engine;

namespace app {

namespace {

void BroadcastStatus(const std::string& gameId, const WebGlGameStatus& status) {
    CindralMessagesBroadcaster::Instance().SendCatalogGameStatusChanged(gameId, ToJson(status));
}

// One that runs no game has no id, which the store refuses.
GameSession SessionOf(IViewItem& view, WebGlGameDataSaver& saver) {
    auto* running = dynamic_cast<IRunsGame*>(&view);
    return running ? running->Session().GoOn(saver) : GameSession();
}

}

GameHosting::GameHosting(std::vector<kit::Game> games, ContentStore& content, WebContent& webContent,
                         ConnectionStatusManager& connection, GameIterator& loop)
    : games(std::move(games)), content(content), connection(connection), statuses(content.client, webContent),
      downloader(webContent, statuses), wrapper(webContent), addressables(content, connection), session(*this, loop) {
    // The lookups in GameHelper read the configuration without checking for null, so an empty one
    // must be there before a list is loaded.
    WebGlGameConfigLoader::Config = std::make_shared<GameConfig>();
    statuses.Changed.Subscribe(*this, BroadcastStatus);
    addressables.StatusChanged.Subscribe(*this, BroadcastStatus);
    // Unpacking can touch many games, so the pages get one message for all instead of one for
    // each.
    webContent.localAssets.GamesUnpacked.Subscribe(
        *this, [] { CindralMessagesBroadcaster::Instance().Broadcast(CatalogAllGameStatusChangedMessage()); });
}

// Some slots keep a pointer to this object, so they must not be called after it is gone.
void GameHosting::Serve(PageHost& pages) {
    PageHost::Games& slots = pages.games;
    slots.IsWebGlGame = GameHelper::IsWebGlGame;
    slots.IsBuildInGame = [this](const std::string& id) {
        // Asked first, because a map also has a scene and a mini game could be among the listed
        // games; neither is to count as built in.
        if (GameHelper::IsMapGame(id) || MiniGameTypeMapper::IsMiniGame(id)) return false;
        return GameHelper::IsBuildInGame(id) || FindGame(id);
    };
    slots.IsMapGame = GameHelper::IsMapGame;
    slots.MinigameTapped = [](const std::string& id, const Json& gameParams) {
        CatalogAnalyticsEvents::RaiseMinigameTapped(GameHelper::TryModifyGameId(id, gameParams), gameParams.Entries());
    };
    slots.RunningWebGame = []() -> std::optional<std::string> {
        const Ref<WebGlGameWebViewController> view = AllScenes().FindBelow<WebGlGameWebViewController>();
        // A hidden view does not count as a running game, even if it still has a session.
        return view && view->IsVisible() ? std::optional(view->Session().gameId) : std::nullopt;
    };
    slots.SaveProgress = [this](IViewItem& from, const std::string& progress, Reply reply) {
        SaveAndReply(saver, SessionOf(from, saver), progress, reply);
    };
    slots.LoadProgress = [this](IViewItem& from, Reply reply) { LoadAndReply(saver, SessionOf(from, saver), reply); };
}

// Points into the games list, so it is valid as long as that list is unchanged. Null if the id is
// not there; the match is exact.
const kit::Game* GameHosting::FindGame(std::string_view id) const {
    const auto game = std::ranges::find(games, id, &kit::Game::id);
    return game == games.end() ? nullptr : &*game;
}

void AddHostingComponents(Components& components) {
    components.Add<WebGlGameWebViewController>();
}

}
