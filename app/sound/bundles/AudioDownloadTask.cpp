/*
 * Turns an address and a hash into a channel database in memory. Start keeps the state and calls
 * Fetch, which downloads the archive, has Extract unpack and read it on a worker, and gives null
 * for whatever goes wrong on the way. So one null check decides between Success and Fail.
 */
#include "app/sound/bundles/AudioDownloadTask.h"
#include "app/content/BundleDownloader.h"
#include "app/content/ContentStore.h"
#include "app/content/ZipHelper.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Resources.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

Result<std::shared_ptr<ChannelDatabase>> Extract(const fs::path& archive) {
    const TemporaryFolder folder;
    if (!ZipHelper::StreamCopyArchiveData(ReadFile(archive).Or(""), folder.Path()))
        return Failure{"AudioDownloadTask: Can't extract AudioDatabase from bundle, bundle is null!"};
    const Resources unpacked(std::vector{folder.Path()});
    // A .json file that does not describe a channel gives null, and the next is tried. The clip
    // paths in it count from the top of the archive.
    for (const std::string& path : unpacked.List(".", {".json"}))
        if (auto channel = ChannelDatabase::Load(unpacked, path)) return channel;
    return Failure{"AudioDownloadTask: Can't extract ChannelDatabase from bundle"};
}

}

Task<> AudioDownloadTask::Start() {
    state = LoadingState::InProgress;
    // A failed start also clears the database of an earlier one, so the database and the state
    // agree.
    database = co_await Fetch();
    state = database ? LoadingState::Success : LoadingState::Fail;
}

Task<std::shared_ptr<IChannelDatabase>> AudioDownloadTask::Fetch() {
    if (!config) {
        DebugTarv::LogWarning(DebugTag::Bundle, "DownloadTaskBase: Can't start, config is null!");
        co_return nullptr;
    }
    const auto downloaded = co_await BundleDownloader::Download(*this, content.downloader, config->Url, config->Hash);
    if (!downloaded) co_return nullptr;
    const fs::path archive = *downloaded;
    // The worker gets its own copy of the path, and so needs nothing of this task.
    const auto channel = co_await OnWorker([archive] { return Extract(archive); });
    if (channel) co_return *channel;
    DebugTarv::LogError(DebugTag::Bundle, channel.Why());
    SystemUtils::TryDeleteFile(archive); // or every retry would find the same bad copy
    co_return nullptr;
}

}
