/*
 * Takes a built-in game from its launch to its running scene, and cleans up when it is left. Run
 * finds the game, fetches its pack if it must, opens the game's scope, prepares the message
 * handler, loads the scene and only then joins the handler to the bridge found there. A missing
 * game, pack or bridge ends it with an exception.
 */
#include "app/hosting/builtin/BuildInGameRunner.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameHosting.h"
#include "app/hosting/builtin/InputMessageHandler.h"
#include "app/messages/Loops.h"
#include "common/widgets/ErrorPopup.h"
#include "common/widgets/ResourcesPopupProvider.h"

using namespace engine;
using namespace common;

namespace app {

BuildInGameRunner::BuildInGameRunner(GameHosting& hosting, GameSession session)
    : GameRunner(hosting), session(std::move(session)) {}

// Defined here because the header only declares ICommonPopupProvider, and destroying the
// unique_ptr needs the whole type.
BuildInGameRunner::~BuildInGameRunner() = default;

Task<> BuildInGameRunner::Run() {
    const DateTime startLoadingTime = DateTime::UtcNow();
    const std::string& id = session.gameId;
    const GameScene scene = GameHelper::GetSceneName(id).value_or(GameScene::OtherGame);
    const kit::Game* game = hosting.FindGame(id);
    if (!game) throw std::runtime_error("there is no built-in game '" + id + "'");
    session.Announce("");

    // A tile has the pack downloaded first; a link or a map does not.
    AddressablesManager& packs = hosting.addressables;
    if (packs.IsAddressableScene(id) && packs.StatusOf(id).ForceUpgradeNeeded) {
        co_await packs.DownloadAssets(id);
        if (!packs.FolderOf(id)) throw std::runtime_error("the pack of '" + id + "' cannot be had");
    }
    // Comes after the download, since the scope is given the pack's folder.
    OpenScope(*game, packs.FolderOf(id));
    handler = scope->Get<InputMessageHandler>();
    handler->Initialize(session, hosting.saver);
    handler->HideBackButtonAsked.Subscribe(*this, [this] { HideBackButton(); });
    handler->ConnectionErrorPopupAsked.Subscribe(*this, &BuildInGameRunner::ShowConnectionErrorPopup);
    co_await LoadRootScene(scene, game->scene);
    // The game may have been left while its scene was loading.
    if (Left()) co_return;

    const Ref<kit::CindralBridge> bridge = FindInGame<kit::CindralBridge>();
    if (!bridge) throw std::runtime_error("bridge is null in scene " + NameOf(scene));
    ShowBackButton([] { Loops::Session().backButtonPressed(); });
    const std::chrono::duration<double> loadingTime = DateTime::UtcNow() - startLoadingTime;
    // Has to precede Join, or events sent during the game's start would lack the loading time.
    // False keeps the properties set at launch.
    handler->launched.SetAnalyticsProperties(Json::Members{{"TotalLoadingTime", loadingTime.count()}}, false);
    handler->Join(*bridge); // the whole start of the game may happen in here, and its end too
    if (!Left()) Loops::Session().gameLoaded();
}

void BuildInGameRunner::OnLeft() {
    // The handler is still null if the game is left before its scope is open.
    if (handler) handler->OnGameEnd();
    if (popupHolder) popupHolder->Destroy();
}

// In the app's scope, so that neither the game's pause nor its touch lock holds the popup.
void BuildInGameRunner::ShowConnectionErrorPopup() {
    // Built at the first request and reused until the game is left.
    if (!popupHolder) {
        popupHolder = GetScope().Kept().Add(GetScope().LoadTemplate("Scenes/Parts/GamePopups"));
        popups =
            std::make_unique<ResourcesPopupProvider>("CommonPopups", *popupHolder, hosting.popupSounds, hosting.popupAnalytics);
    }
    PopupExtensions::Show<OfflinePopup>(*popups);
}

}
