/*
 * Turns a map of addresses by language into an audio description, and that into channels that load
 * on demand. The store must be injected and the addresses set before PrepareContent, which keeps
 * what it fetched in a member; GetDatabases and CreateDatabase then build from that member. A
 * failed download or an unreadable text leaves an empty description there.
 */
#include "app/sound/AudioContentManager.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr int cacheRetries = 1, directRequests = 3;

}

void AudioContentManager::Created() {
    // The first component keeps the place; a later one destroys its own object and leaves the
    // instance alone.
    if (instance) return object->Destroy();
    instance = this;
}

void AudioContentManager::InjectDependencies(ContentStore& store) {
    content = &store;
    direct.emplace(store.client);
}

Result<> AudioContentManager::SetupUrls(UrlsByLocale newUrls) {
    if (newUrls.empty()) return Failure{"[AudioContentManager.SetupUrls] protocols is null or 0 count"};
    urls = std::move(newUrls);
    return {};
}

std::string AudioContentManager::GetConfigUrlByLocale(Language language) const {
    if (language != Language::Rus && language != Language::Eng) {
        DebugTarv::LogErrorFormat(DebugTag::Client, "[AudioContentManager.GetConfigUrlByLocale] language:  {0}", language);
        return "";
    }
    const std::string key = language == Language::Rus ? "rus" : "eng";
    if (urls.contains(key)) return urls.at(key);
    DebugTarv::LogError(DebugTag::Client, "[AudioContentManager.GetConfigUrlByLocale] urls not contains url with key " + key);
    return "";
}

Task<Result<>> AudioContentManager::PrepareContent(Language language, bool offline) {
    const std::string writer = "[AudioContentManager.PrepareContent] ";
    if (!content) co_return Failure{writer + "no content store was injected"};
    const auto url = ProtocolUrlResolver::ToHttps(GetConfigUrlByLocale(language), UrlProtocols::Protocols());
    if (!url) co_return Failure{url.Why()};
    // GetConfigUrlByLocale has answered with an empty text, and logged why, if the language is not
    // supported or has no address.
    if (url->empty()) co_return Failure{writer + "localizedConfigUrl is null or empty string"};
    if (!ProtocolUrlResolver::UrlToPath(*url)) co_return Failure{writer + "'" + *url + "' is no URL"};
    // Replaces the previous description even if nothing came, so a failed fetch does not leave
    // another language's channels behind.
    databases = co_await InitDataBases(*url, directRequests, offline);
    co_return {};
}

Task<AudioDescription> AudioContentManager::InitDataBases(std::string localizedConfigUrl, int reloadingCount, bool offline) {
    std::string text;
    // The cache is asked first. Direct requests follow only while there is no text, so a count of
    // 3 allows three of them, and none are sent once the cached file was read.
    const auto file =
        co_await content->requests.RequireWebDependencyFreshCache(localizedConfigUrl, cacheRetries, offline, largestDocument);
    if (!IsNullOrEmpty(file)) text = (co_await SystemUtils::TryReadFileTextAsync(*file)).value_or("");
    while (text.empty() && reloadingCount-- > 0) text = co_await direct->GetStringAsync(localizedConfigUrl);
    if (text.empty()) co_return {};

    const auto description = FromJsonText<AudioDescription>(text);
    if (description) co_return *description;
    // The count is what is left by now: 3 if the text came from the cache, 2 if the first direct
    // request brought it.
    DebugTarv::LogWarningFormat(DebugTag::Client,
                                "[AudioContentManager.InitDataBases] [reloadingCount = {0}] deserialization error. "
                                "localizedConfigUrl = {1}. Exception message : {2}",
                                reloadingCount, localizedConfigUrl, description.Why());
    co_return {};
}

Result<LazyChannelList> AudioContentManager::GetDatabases() const {
    // This also holds for an empty list, so a description without channels fails like one whose
    // channels list no files.
    if (std::ranges::all_of(databases, [](const AudioFilesDatabase& channel) { return channel.AudioFiles.empty(); }))
        return Failure{"[AudioContentManager.GetDatabases] databases.Count!"};
    LazyChannelList channels;
    // Each call makes new channel objects from the stored description, so two databases made here
    // share none of them.
    for (const AudioFilesDatabase& files : databases) channels.push_back(std::make_shared<LazyChanelDatabase>(*content, files));
    return channels;
}

Result<std::shared_ptr<LazyAudioDatabase>> AudioContentManager::CreateDatabase() const {
    const auto channels = GetDatabases();
    if (!channels) return Failure{channels.Why()};
    return LazyAudioDatabase::Create(*content, *channels);
}

std::optional<AudioDescription> AudioContentManager::GenerateDatabasesFromJson(const std::string& configText) {
    // An empty text gives none without the warning that an unreadable one gets.
    if (configText.empty()) return std::nullopt;
    const auto description = FromJsonText<AudioDescription>(configText);
    if (description) return *description;
    DebugTarv::LogWarningFormat(
        DebugTag::Client,
        "[AudioContentManager.GenerateDatabasesFromJson] Deserialization exception. message : {0}. configText: {1}",
        description.Why(), configText);
    return std::nullopt;
}

}
