/*
 * Maps game types to bundle names, and brings one bundle from its address into a temporary folder.
 * DownloadBundle keeps the item and the callback and calls Reload, which ends waiting tasks and
 * starts Load. Load awaits Fetch, which downloads and unpacks, then sets the phase and tells the
 * controller, the callback or the failure event. Since item and callback are kept, a later Reload
 * can repeat the whole load without being given either.
 */
#include "app/hosting/minigames/MiniGameBundleLoader.h"
#include "app/config/ClientConfig.h"
#include "app/content/BundleDownloader.h"
#include "app/content/ContentStore.h"
#include "app/content/ZipHelper.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/sound/bundles/BundleLoaderController.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

std::string MiniGameFileNameHelper::GetNameByType(MiniGameType type, const ClientConfig& client) {
    switch (type) {
        using enum MiniGameType;
    case Fishes: return "match";
    case Barrels: return "JumpScene";
    case Fishing: return "fishingscene";
    case Mammoths: return "MamothsScene";
    case Basketball: return "BasketballScene";
    case Clouds: return "CloudsScene";
    case RoadCrossing: return "RoadCrossingScene";
    case Memory: return "memory";
    case MatchOne: return "MatchOneScene";
    case Balloons: return "balloons";
    case AnimalPuzzle: return "animalpuzzle";
    case Cats: return client.Cats == ClientConfig::CATS_OLD ? "cats" : "cats2";
    case Read: return "read";
    case Syntax: return "syntax";
    case Math: return "funnyMath";
    case SpeechRecognition: return "VoiceRecognitionScene";
    }
    return "";
}

std::optional<FileNameConfig> MiniGameFileNameHelper::FilterFileNameByType(const std::vector<FileNameConfig>& files,
                                                                           MiniGameType type, const ClientConfig& client) {
    // A type without a bundle searches for an empty name, and so finds nothing as long as each
    // listed file has a name.
    const auto found = std::ranges::find(files, GetNameByType(type, client), &FileNameConfig::Name);
    return found == files.end() ? std::nullopt : std::optional(*found);
}

void MiniGameBundleLoader::DownloadBundle(FileNameConfig casualItem, std::function<void()> onComplete) {
    item = std::move(casualItem);
    onLoaded = std::move(onComplete);
    Reload();
}

void MiniGameBundleLoader::Reload() {
    phase = LoadingPhase::Loading;
    // An older load that is still waiting must end first, or it could set the phase and call
    // onLoaded in the middle of the new one.
    EndWaitingTasks();
    // Fetch dereferences the item, so nothing is started before DownloadBundle has supplied one.
    if (item) Load();
}

Task<> MiniGameBundleLoader::Load() {
    const bool loaded = co_await Fetch();
    phase = loaded ? LoadingPhase::Loaded : LoadingPhase::Failed;
    // The outcome is not passed along but stands in the phase, which is why the phase is set
    // first.
    if (const auto retries = BundleLoaderController::Instance()) retries->HandleLoad(*this);
    if (loaded) {
        // This is a copy, because the callback may call DownloadBundle again, which would replace
        // onLoaded while it is still running.
        if (const auto tell = onLoaded) tell();
        co_return;
    }
    DebugTarv::Log(DebugTag::Bundle, "Casual: Casual load failed");
    // The loader also works without a connection manager; a failure is then still logged and
    // raised.
    if (connection) connection->ForceSetStatus(GameConnectionStatus::Offline, "MiniGameBundleLoaderFailed");
    OnDownloadFailed.Raise();
}

Task<bool> MiniGameBundleLoader::Fetch() {
    const auto archive = co_await BundleDownloader::Download(*this, content.downloader, item->Url, item->Hash);
    if (!archive) co_return false;
    const std::optional<std::string> bytes = co_await SystemUtils::TryReadFileBytesAsync(*archive);
    const Result<> done = co_await ZipHelper::StreamCopyArchiveAsync(bytes.value_or(""), Folder());
    if (done) co_return true;
    DebugTarv::LogError(DebugTag::Critical, "Can't unpack bundle " + item->Name + ": " + done.Why());
    // The archive that would not unpack is removed, so that another try does not meet the same
    // file again.
    SystemUtils::TryDeleteFile(*archive);
    co_return false;
}

}
