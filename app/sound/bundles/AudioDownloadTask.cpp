#include "app/sound/bundles/AudioDownloadTask.h"
#include "app/content/ContentStore.h"
#include "app/content/HashHelper.h"
#include "app/content/ZipHelper.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Resources.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

fs::path CacheFileOf(const FileConfig& bundle) {
    return CacheFolder() / "bundles" / (HashHelper::GetHashSha256(bundle.Url + "\n" + bundle.Hash) + ".zip");
}

Result<std::shared_ptr<ChannelDatabase>> Extract(const fs::path& archive) {
    const TemporaryFolder folder;
    if (!ZipHelper::StreamCopyArchiveData(ReadFile(archive).Or(""), folder.Path()))
        return Failure{"AudioDownloadTask: Can't extract AudioDatabase from bundle, bundle is null!"};
    const Resources unpacked(std::vector{folder.Path()});
    for (const std::string& path : unpacked.List(".", {".json"}))
        if (auto channel = ChannelDatabase::Load(unpacked, path)) return channel;
    return Failure{"AudioDownloadTask: Can't extract ChannelDatabase from bundle"};
}

}

Task<> AudioDownloadTask::Start() {
    state = LoadingState::InProgress;
    database = co_await Fetch();
    state = database ? LoadingState::Success : LoadingState::Fail;
}

Task<std::shared_ptr<IChannelDatabase>> AudioDownloadTask::Fetch() {
    if (!config) {
        DebugTarv::LogWarning(DebugTag::Bundle, "DownloadTaskBase: Can't start, config is null!");
        co_return nullptr;
    }
    DebugTarv::Log(DebugTag::Bundle, "DownloadTaskBase start: " + config->Url + "; " + config->Hash);
    const fs::path archive = CacheFileOf(*config);
    const Result<> downloaded = co_await content.downloader.DownloadIfNotCached(config->Url, archive);
    if (!downloaded) {
        DebugTarv::LogErrorFormat(DebugTag::Bundle, "Can't download bundle from {0} with hash {1}. Error: {2}", config->Url,
                                  config->Hash, downloaded.Why());
        co_return nullptr;
    }
    const auto channel = co_await OnWorker([archive] { return Extract(archive); });
    if (channel) co_return *channel;
    DebugTarv::LogError(DebugTag::Bundle, channel.Why());
    SystemUtils::TryDeleteFile(archive); // or every retry would find the same bad copy
    co_return nullptr;
}

}
