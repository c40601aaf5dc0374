/*
 * Fetches a catalogue of voices for one language and then its clips, one after another, through
 * the same Download helper. Trouble with the language or the catalogue ends the whole call with
 * the stubs and a logged error, while trouble with one clip costs only that clip, which becomes
 * silent. Nothing is thrown here for these cases, so a caller gets a list either way.
 */
#include "games/maze/LocalizedVoicesManager.h"
#include "engine/base/Log.h"
#include "engine/network/Http.h"
#include "engine/scene/Scope.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace maze {

static const std::string who = "[LocalizedVoicesManager.DownloadLocalizedVoicesAsync] ";

// Empty if it fails. The client speaks only http and https.
static Task<std::string> Download(Owner&, std::string url) {
    // A successful answer with an empty body looks like a failure to the callers, though nothing
    // is logged here.
    const HttpRequest request{.url = url};
    const HttpResponse answer = co_await SendHttpAsync(request);
    if (!answer.Succeeded()) LogError("[DownloadHelper] " + answer.Error() + "; url = " + url);
    co_return answer.Succeeded() ? answer.body : "";
}

Task<std::vector<SoundWrapper>> LocalizedVoicesManager::DownloadLocalizedVoicesAsync(std::string locale) {
    const std::string stubs = " Blank stubs will be used!";
    if (locale.empty()) co_return StubsBecause("locale is null or empty string!" + stubs);
    if (!urls.contains(locale)) co_return StubsBecause("not handled locale : " + locale + " !" + stubs);
    // A copy, so a change of urls during the download cannot alter what is logged later.
    const std::string url = urls.at(locale);
    const std::string text = co_await Download(*this, url);
    if (text.empty()) co_return StubsBecause("soundsData == null : " + locale + " !" + stubs);
    // Pairs in a vector keep the catalogue's order; a map would sort them by key.
    const auto catalogue = FromJsonText<std::vector<std::pair<std::string, std::string>>>(text);
    if (!catalogue)
        co_return StubsBecause("Deserialize voicesCfgText error! locale : " + locale + ". url = " + url + "." + stubs +
                               " error - " + catalogue.Why());
    if (catalogue->empty()) co_return StubsBecause("soundsData.count == 0 : " + locale + " !" + stubs);

    std::vector<SoundWrapper> voices;
    for (const auto& [key, address] : *catalogue) {
        const std::string bytes = co_await Download(*this, address);
        // A failed download arrives as empty bytes, which make no clip, so both failures end in
        // the silent one.
        const Result<AudioClip> clip = AudioClip::FromBytes(key, bytes);
        if (!clip) LogWarning(who + "Downloaded audioClip is null! [" + key + ", " + address + "]");
        voices.push_back({key, clip ? *clip : EmptyClip()});
    }
    co_return voices;
}

std::vector<SoundWrapper> LocalizedVoicesManager::GetBunkStubs() const {
    return {{"*", EmptyClip()}};
}

std::vector<SoundWrapper> LocalizedVoicesManager::StubsBecause(const std::string& why) const {
    LogError(who + why);
    return GetBunkStubs();
}

AudioClip LocalizedVoicesManager::EmptyClip() const {
    return AudioClip::Load(GetScope().resources, "sounds/EmptyClip");
}

}
