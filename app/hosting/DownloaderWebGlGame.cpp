/*
 * Brings web games onto the device by two ways that share Install. DownloadIfNotCached marks a
 * game as downloading and queues it, and RunQueue works through the queue one game at a time.
 * PrepareGameBundleForLaunch passes the queue by: it answers from the installed manifest where
 * that may serve, and otherwise installs at once. Install turns an exception into an empty version
 * and then settles the game's status, so a failure does not leave it downloading.
 */
#include "app/hosting/DownloaderWebGlGame.h"
#include "app/hosting/WebGLGameStatuses.h"
#include "app/hosting/webgames/ForceUpdateWebGameContext.h"
#include "app/webcontent/WebContent.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

void DownloaderWebGlGame::DownloadIfNotCached(const std::string& gameId) {
    if (std::ranges::count(queue, gameId)) return;
    if (!statuses.SendBeginDownload(gameId))
        return DebugTarv::LogError(DebugTag::Critical, "[DownloaderWebGlGame.DownloadIfNotCached] no status of game " + gameId);
    queue.push_back(gameId);
    // The game under way stays at the front until it ends. A size of 1 therefore means that no
    // loop is running; with 2, the running loop gets to the new one by itself.
    if (queue.size() == 1) RunQueue();
}

Task<> DownloaderWebGlGame::RunQueue() {
    // Popped after the install, not before: until then a repeated request finds the game in the
    // queue and is dropped.
    for (; !queue.empty(); queue.pop_front())
        if (!co_await Install(queue.front())) DownloadFailed.Raise();
}

Task<std::optional<VersionNumber>> DownloaderWebGlGame::Install(std::string gameId) {
    std::optional<VersionNumber> version;
    try {
        const auto context = ForceUpdateWebGameContext::Of(gameId);
        if (!context) throw std::runtime_error(context.Why());
        if (LocalAssetsHandler::CanUnzipGame(gameId, (*context)->ConfigVersion))
            co_await webContent.localAssets.TryUnzipGame(gameId);
        // Also for a game that is there: it may still lack its dependencies.
        version = VersionNumber::Parse(co_await webContent.preFetcher.Fetch(*context, gameId, true, true));
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical,
                                  "[WebGlGameRunner.Download] Error on try download game id: {0}. Exception: {1}", gameId,
                                  error.what());
    }
    if (!version) DebugTarv::Log(DebugTag::Client, "---------------- Fail Download! game = " + gameId + " ----------------");
    statuses.SettleUpdate(gameId);
    co_return version;
}

Task<std::optional<VersionNumber>> DownloaderWebGlGame::PrepareGameBundleForLaunch(const std::string& gameId, bool offline) {
    const auto context = ForceUpdateWebGameContext::Of(gameId);
    const bool asInstalled = offline || statuses.RunsAsInstalled(gameId);
    // Offline with nothing installed, this stays empty and the launch goes on to Install.
    const auto installed = asInstalled ? WebComponentContentManager::LoadCachedManifest(gameId) : std::nullopt;
    if (installed) return Ready(VersionNumber::Parse(installed->Version));
    if (context && WebComponentContentManager::PreCalculateUpgradeStrategy(**context) != UpgradeStrategy::UseLocal)
        DebugTarv::LogWarning(DebugTag::Client, "[DownloaderWebGlGame.PrepareGameBundleForLaunch] need force update for game, "
                                                "but we can click on the icon!");
    return Install(gameId);
}

}
