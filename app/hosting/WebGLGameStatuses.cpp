/*
 * Holds a table of statuses by game id and raises Changed when an entry is altered. Events of the
 * download client name a URL and may come from any thread, so they are posted and translated to a
 * game id first; events of the two installers name the game and go straight to Change. Those
 * events adjust the flag and the fraction, whereas Settle replaces the whole entry with what
 * FetchGameData finds.
 */
#include "app/hosting/WebGLGameStatuses.h"
#include "app/content/WebClientHelper.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/webgames/ForceUpdateWebGameContext.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/webcontent/WebContent.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"

using namespace engine;
using namespace common;

namespace app {

WebGLGameStatuses::WebGLGameStatuses(WebClientHelper& client, WebContent& webContent) : client(client), webContent(webContent) {
    downloads.push_back(client.DownloadBegin.Subscribe([this](Text url) { ChangeFromAnyThread(url, true, 0); }));
    downloads.push_back(client.ProgressPercentage.Subscribe(
        [this](Text url, const WebClientHelper::Status& status) { ChangeFromAnyThread(url, {}, status->Percentage()); }));
    // A failed download leaves the entry as it was.
    downloads.push_back(client.DownloadComplete.Subscribe([this](bool success, Text url) {
        if (success) ChangeFromAnyThread(url, {}, 1);
    }));

    // One generic lambda serves both installers, whose types differ but whose three events match.
    // Complete sets the fraction to 1 and leaves Downloading on; Settle or a rebuild of the table
    // turns it off.
    const auto follow = [this](auto& installer) {
        installer.Start.Subscribe(*this, [this](Text gameId) { Change(gameId, true, 0); });
        installer.Progress.Subscribe(*this, [this](Text gameId, float fraction) { Change(gameId, {}, fraction); });
        installer.Complete.Subscribe(*this, [this](Text gameId) { Change(gameId, {}, 1); });
    };
    follow(webContent.manager);
    follow(webContent.localAssets);
    // The success flag is ignored, because Settle looks up the actual state either way.
    webContent.localAssets.OnUnzipComplete.Subscribe(*this, [this](bool, Text folder) { Settle(folder); });
}

// The pointers are compared, not the contents. Holding `builtFrom` keeps the old configuration
// alive, so a new one cannot reuse its address and pass for the same. A rebuild also forgets
// failed updates, and games without a Build or a context get no entry.
void WebGLGameStatuses::RequestStatusesOnStart() {
    if (builtFrom == WebGlGameConfigLoader::Config) return;
    builtFrom = WebGlGameConfigLoader::Config;
    statuses.clear();
    notUpdated.clear();
    for (const GameData& game : builtFrom->Games)
        if (const auto status = game.Build ? FetchGameData(game.Id) : std::nullopt) statuses[game.Id] = *status;
}

const GameStatuses& WebGLGameStatuses::GetStatusesDict() {
    RequestStatusesOnStart();
    return statuses;
}

std::optional<WebGlGameStatus> WebGLGameStatuses::FetchGameData(Text gameId) const {
    const auto context = ForceUpdateWebGameContext::Of(gameId);
    if (!context) {
        DebugTarv::LogError(DebugTag::Critical, "[GameHelper.FetchGameData] " + context.Why());
        return std::nullopt;
    }
    ForceUpdateWebGameContext& game = **context;
    const UpgradeStrategy strategy = WebComponentContentManager::PreCalculateUpgradeStrategy(game);
    const auto installed = game.LocalManifest ? VersionNumber::Parse(game.LocalManifest->Version) : std::nullopt;

    WebClientHelper::Status download = client.DownloadingFiles()[*game.GetBundleInfo().Zip];
    // Unpacking overrides whatever the client reports, so a game whose archive has arrived still
    // counts as busy.
    if (webContent.localAssets.GetStateFor(gameId) == AssetsHandleState::Handling) download = DownloadStatus::InProgress();
    const bool downloading = download && !download->IsComplete;
    // A finished download gives Downloading false and Progress 0, not 1. An upgrade is not forced
    // for the two strategies named here, nor for a game in `notUpdated`.
    return WebGlGameStatus{.NewVersion = game.ConfigVersion.ToString(),
                           .CurrentVersion = ToText(installed),
                           .Downloading = downloading,
                           .Progress = downloading ? download->Percentage() : 0,
                           .ForceUpgradeNeeded = strategy != UpgradeStrategy::UseLocal &&
                                                 strategy != UpgradeStrategy::UnzipAndRun && !notUpdated.contains(gameId),
                           .IsBuildIn = LocalAssetsHandler::IsBuildInGame(gameId)};
}

bool WebGLGameStatuses::SendBeginDownload(Text gameId) {
    DebugTarv::Log(DebugTag::Client, "---------------- Add game: " + gameId + " to download queue ----------------");
    return Change(gameId, true, 0);
}

void WebGLGameStatuses::Settle(Text gameId) {
    if (!GetStatusesDict().contains(gameId)) return;
    // Listeners get a copy, since one that causes a rebuild of the table would destroy the entry
    // itself.
    const WebGlGameStatus status = statuses[gameId] = *FetchGameData(gameId);
    Changed.Raise(gameId, status);
}

// The game must enter `notUpdated` before Settle, which reads that set. If an upgrade is still
// needed while CurrentVersion is 1.2, the game is added and Settle then publishes
// ForceUpgradeNeeded as false. With nothing installed it is not added, and the upgrade stays
// needed.
void WebGLGameStatuses::SettleUpdate(Text gameId) {
    const auto status = GetStatusesDict().contains(gameId) ? FetchGameData(gameId) : std::nullopt;
    if (status && status->ForceUpgradeNeeded && !status->CurrentVersion.empty()) notUpdated.insert(gameId);
    Settle(gameId);
}

// An empty `downloading` keeps the flag as it is; the progress is overwritten in either case.
bool WebGLGameStatuses::Change(Text gameId, std::optional<bool> downloading, double progress) {
    if (!GetStatusesDict().contains(gameId)) return false;
    WebGlGameStatus& status = statuses[gameId];
    status.Downloading = downloading.value_or(status.Downloading);
    status.Progress = progress;
    Changed.Raise(gameId, WebGlGameStatus(status));
    return true;
}

// The lambda copies the URL and reaches the table through the weak handle instead of `this`, so a
// post that runs after the table is gone does nothing. The lock keeps the pointer alive, not the
// table, which must therefore be destroyed on the thread that runs the posts.
void WebGLGameStatuses::ChangeFromAnyThread(Text url, std::optional<bool> downloading, double progress) {
    Post([=, table = std::weak_ptr(self)] {
        if (const auto alive = table.lock()) (*alive)->Change(GameHelper::GetGameIdByDownloadUrl(url), downloading, progress);
    });
}

}
