// Fetches and unpacks the resources of an in-app game that does not ship with the app. Today all of them do.
#pragma once
#include "app/records/FileConfig.h"
#include "app/records/MiniGameType.h"
#include "app/sound/bundles/ILoader.h"
#include "engine/flow/Event.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Task.h"
#include "engine/storage/Files.h"

namespace app {

class ConnectionStatusManager;
class ContentStore;
struct ClientConfig;

namespace MiniGameFileNameHelper {

// Empty for a type without a bundle.
std::string GetNameByType(MiniGameType type, const ClientConfig& client);
std::optional<FileNameConfig> FilterFileNameByType(const std::vector<FileNameConfig>& files, MiniGameType type,
                                                   const ClientConfig& client);

}

// A failure sets the connection offline, and is handed to the BundleLoaderController, which tries again.
class MiniGameBundleLoader : public ILoader, public engine::Mortal, public engine::Owner {
public:
    static inline engine::Event<> OnDownloadFailed;

    MiniGameBundleLoader(ContentStore& content, ConnectionStatusManager* connection) : content(content), connection(connection) {}
    ~MiniGameBundleLoader() override { EndAll(); }

    void DownloadBundle(FileNameConfig casualItem, std::function<void()> onComplete);
    LoadingPhase Phase() const override { return phase; }
    void Reload() override;
    // For a scope to search, once it is loaded. It goes with the loader.
    std::filesystem::path Folder() const { return unpacked.Path(); }

private:
    engine::Task<> Load();
    engine::Task<bool> Fetch();

    ContentStore& content;
    ConnectionStatusManager* connection;
    std::optional<FileNameConfig> item;
    std::function<void()> onLoaded;
    engine::TemporaryFolder unpacked;
    LoadingPhase phase = LoadingPhase::Loading;
};

}
