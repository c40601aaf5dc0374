/*
 * Reads the packaged lists and downloads what a location needs when its level begins.
 * LoadLocalConfig has to run first, as the other methods use its lists and its downloader.
 * GetContent asks for four parts in turn through Fetch, which puts what arrives into a store by
 * location. After a failure the next try therefore asks only for what is still lacking.
 */
#include "games/mirror/ContentManager.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/shared/visit/Visit.h"
#include "kit/LocalJsonLoader.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace mirror {

void ContentManager::ContextConfig::Describe(JsonMembers& members) {
    members("Key", Key);
    members("BlurryPhotoUrl", BlurryPhotoUrl);
    members("PhotoUrl", PhotoUrl);
    members("CapUrl", CapUrl);
    members("RusVoiceUrl", RusVoiceUrl);
    members("EngVoiceUrl", EngVoiceUrl);
}

void ContentManager::Settings(SettingList& list) {
    list("contextConfigJson", contextConfigJson)("levelConfigJson", levelConfigJson);
}

// The downloader is only pointed to, so it must outlive this component's downloads.
void ContentManager::LoadLocalConfig(kit::IWebDownloader& webDownloader) {
    downloader = &webDownloader;
    locations = kit::LocalJsonLoader::LoadFromResource<decltype(locations)>(GetScope().resources, contextConfigJson);
    levels = kit::LocalJsonLoader::LoadFromResource<decltype(levels)>(GetScope().resources, levelConfigJson);
    // An index out of range falls back to the first entry, so neither list may be empty.
    if (locations.empty() || levels.empty()) throw std::runtime_error("the mirror game needs a location and a level");
}

// The reference points into the list, and holds until the lists are loaded again.
const LevelConfig& ContentManager::GetLevelByIndex(int index) const {
    if (index >= 0 && index < std::ssize(levels)) return levels[index];
    LogError(index < 0 ? "[LevelManager.GetLevelByIndex] index < 0!"
                       : Format("[LevelManager.GetLevelByIndex] index > levels.Count! {0}", index));
    return levels.front();
}

// The result can be used without a further check: with 12 locations, 11 stays 11, while 12 and -1
// become 0.
int ContentManager::LocationIndex(int index) const {
    if (index >= 0 && index < std::ssize(locations)) return index;
    const std::string why =
        index < 0 ? "index < 0" : Format("index >= contextCfgs.Count (contextCfgs.Count = {0})", locations.size());
    LogError("[ContentManager.GetContent] " + why + "! 0 will be used as an index");
    return 0;
}

// The member pointer says which part to load, so one function serves pictures and sound. The
// address is taken by value because the coroutine outlives the call's temporaries.
template <class T> Task<T> ContentManager::Fetch(int index, T LocationContent::* part, std::string url) {
    if (!(fetched[index].*part)) {
        try {
            // No result and an exception end alike: the part stays empty, which GetContent takes
            // as the failure.
            if (const std::optional<T> came = co_await downloader->DownloadAsync<T>(url)) fetched[index].*part = *came;
        } catch (const std::exception& error) {
            LogError(std::string("[ContentManager.GetContent] ") + error.what());
        }
    }
    co_return fetched[index].*part;
}

Task<std::optional<LocationContent>> ContentManager::GetContent(int index) {
    index = LocationIndex(index);
    const ContextConfig& urls = locations[index];
    // Any language but Russian gets the English voice.
    const std::string& voiceUrl = shared::Visit::Of(*this).Language() == "ru" ? urls.RusVoiceUrl : urls.EngVoiceUrl;
    LocationContent content{.key = urls.Key};
    // The first part that fails ends the chain, and those after it aren't asked for.
    if (!(content.photo = co_await Fetch(index, &LocationContent::photo, urls.PhotoUrl)) ||
        !(content.blurryPhoto = co_await Fetch(index, &LocationContent::blurryPhoto, urls.BlurryPhotoUrl)) ||
        !(content.cap = co_await Fetch(index, &LocationContent::cap, urls.CapUrl)) ||
        !(content.voice = co_await Fetch(index, &LocationContent::voice, voiceUrl)))
        co_return std::nullopt;
    // Reached only when all four came. The entry is replaced by one with just the voice, so the
    // next visit fetches three pictures.
    fetched[index] = {.voice = content.voice}; // the pictures are large, and end with their level
    co_return content;
}

}
