// Fetches the audio description of a language through the content cache, and makes channels of it that load on demand.
#pragma once
#include "app/records/Language.h"
#include "app/sound/databases/LazyAudioDatabase.h"
#include "engine/scene/Object.h"

namespace app {

class AudioContentManager : public engine::Component {
public:
    using UrlsByLocale = std::map<std::string, std::string>;
    static engine::Ref<AudioContentManager> Instance() { return instance; }

    void Created() override;
    // Nothing is fetched without it. It must outlast the databases that are made here.
    void InjectDependencies(ContentStore& store);

    // The configuration's "audio_config". An empty map is refused, and the old one stays.
    engine::Result<> SetupUrls(UrlsByLocale newUrls);
    // Empty, and an error in the log, if there is none.
    std::string GetConfigUrlByLocale(Language language) const;

    // Fails only without an address. Whether anything usable came, the next two tell.
    engine::Task<engine::Result<>> PrepareContent(Language language, bool offline);
    // Both fail unless the description lists at least one file.
    engine::Result<LazyChannelList> GetDatabases() const;
    engine::Result<std::shared_ptr<LazyAudioDatabase>> CreateDatabase() const;

    // None, and a warning in the log, for a text that is no description.
    static std::optional<AudioDescription> GenerateDatabasesFromJson(const std::string& configText);

private:
    engine::Task<AudioDescription> InitDataBases(std::string localizedConfigUrl, int reloadingCount, bool offline);

    static inline engine::Ref<AudioContentManager> instance;

    ContentStore* content = nullptr;
    std::optional<DownloadHelper> direct;
    UrlsByLocale urls;
    AudioDescription databases;
};

}
