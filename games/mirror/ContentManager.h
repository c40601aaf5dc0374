// The packaged lists of locations and levels, and what is fetched for a location when its level begins.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include "engine/sound/AudioClip.h"
#include "games/mirror/Records.h"

namespace kit {
class IWebDownloader;
}

namespace mirror {

struct LocationContent {
    std::string key;
    engine::Sprite photo, blurryPhoto, cap;
    engine::AudioClip voice;
};

// An index that a list lacks is logged, and its first entry stands in.
class ContentManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void LoadLocalConfig(kit::IWebDownloader& webDownloader);
    const LevelConfig& GetLevelByIndex(int index) const;
    const std::string& GetLocationKey(int index) const { return locations[LocationIndex(index)].Key; }
    // None if a download fails. What came before it is kept, and is not asked for again.
    engine::Task<std::optional<LocationContent>> GetContent(int index);

private:
    struct ContextConfig {
        void Describe(engine::JsonMembers& members);
        std::string Key, BlurryPhotoUrl, PhotoUrl, CapUrl, RusVoiceUrl, EngVoiceUrl;
    };

    int LocationIndex(int index) const;
    template <class T> engine::Task<T> Fetch(int index, T LocationContent::* part, std::string url);

    std::string contextConfigJson, levelConfigJson;
    kit::IWebDownloader* downloader = nullptr;
    std::vector<ContextConfig> locations;
    std::vector<LevelConfig> levels;
    std::map<int, LocationContent> fetched;
};

}
