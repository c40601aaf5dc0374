/*
 * Runs a load once for however many callers, then serves configurations by key. Loading here means
 * only learning the addresses: it waits for the remote set if need be and keeps the known keys.
 * GetConfig does the fetching, one document at a time, from the cache, the package or the server.
 * Before the addresses are in, it gives none.
 */
#include "app/statics/StaticContentLoader.h"
#include "app/config/UrlData.h"
#include "app/content/UrlProtocols.h"
#include "app/content/WebServerRequestDownloader.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

bool IsKnownKey(const std::string& key) {
    static const std::set<std::string> keys{"cats", "cats2", "math", "reading", "smiles", "syntax"};
    return keys.contains(key);
}

void ComplainOfUrls(const std::string& what) {
    DebugTarv::LogError(DebugTag::Client, "[StaticContentLoader.GenerateHandlingTypes] " + what);
}

std::nullopt_t NoConfig(const std::string& why) {
    DebugTarv::Log(DebugTag::Client, "[StaticContentLoader.GetConfig] " + why);
    return std::nullopt;
}

}

void Loader::Load(std::function<void(bool)> callback) {
    // A finished load is final, a failed one as well: later callers get the same result and
    // nothing begins again.
    if (state == LoaderState::LoadedSuccess || state == LoaderState::LoadedFailed) {
        if (callback) callback(state == LoaderState::LoadedSuccess);
        return;
    }
    // Queued before the state is looked at, so that a caller who comes during a load is answered
    // with the rest.
    if (callback) loadingCallbacks.push_back(std::move(callback));
    if (state == LoaderState::Loading) return;
    // The state must change before BeginLoad, which may finish within the call; set afterwards, it
    // would overwrite the result.
    LoadingStateChanged.Raise(state = LoaderState::Loading);
    BeginLoad();
}

void Loader::SetStateLoaded(bool success) {
    LoadingStateChanged.Raise(state = success ? LoaderState::LoadedSuccess : LoaderState::LoadedFailed);
    // The state is already final and the list already emptied, so a callback may call Load again:
    // it is answered at once and does not disturb this loop.
    for (const auto& callback : std::exchange(loadingCallbacks, {})) callback(success);
}

StaticContentLoader::StaticContentLoader(SystemDependenciesDownloader& downloader, std::function<Language()> language)
    : downloader(downloader), language(std::move(language)) {
    // The first loader alive holds the place; a further one does not take it over.
    if (!Instance) Instance = this;
}

StaticContentLoader::~StaticContentLoader() {
    if (Instance == this) Instance = nullptr;
}

void StaticContentLoader::BeginLoad() {
    // With the addresses at hand the whole load ends inside this call.
    if (UrlData::IsUrlsLoaded()) GenerateHandlingTypes();
    else UrlData::UrlDataLoaded.Subscribe(*this, &StaticContentLoader::GenerateHandlingTypes);
}

void StaticContentLoader::GenerateHandlingTypes() {
    // The event may be raised again, but the addresses are taken over once. Without a subscription
    // there is nothing to remove.
    UrlData::UrlDataLoaded.Unsubscribe(*this);
    if (UrlData::Urls->StaticDataUrls.empty()) ComplainOfUrls("urlsStaticDataUrls.Count == 0");
    for (const auto& [key, url] : UrlData::Urls->StaticDataUrls) {
        if (IsKnownKey(key)) urls[key] = url;
        else ComplainOfUrls("string to type map not contains key to staticDataUrl with key: " + key);
    }
    // Refused or absent addresses do not fail the load. Their keys are just not handled, and
    // GetConfig gives none for them.
    SetStateLoaded(true);
}

Task<std::optional<Json>> StaticContentLoader::GetConfig(std::string key) {
    // This also keeps urls[key] below from adding an empty entry for an unknown key.
    if (!IsHandlingType(key)) co_return std::nullopt;
    const auto cannotGive = [&](const std::string& why) {
        return NoConfig(Format("не могу дать конфиг для типа: {0}. {1}", key, why));
    };

    const Result<std::string> url = UrlProtocols::ResolveUrl(urls[key]);
    if (!url) co_return cannotGive(url.Why());
    // The language goes into the cache path but not into the address that is fetched: for Rus,
    // "a/math.json" is kept as "a/Rus/math.json". Each language thus has a copy of its own.
    const auto cachePath = ProtocolUrlResolver::UrlToPath(InsertStringAfterLastSymbol(urls[key], '/', NameOf(language())));
    if (!cachePath) co_return cannotGive(urls[key] + " is no address");
    const std::string path = SystemUtils::GetPathInCache(*cachePath, downloader.CacheRoot);
    // The package is copied into the cache only after the catalog is up, and a game may be quicker.
    if (!downloader.IsDownloaded(*url, path)) {
        const auto packaged = ReadFile(std::filesystem::path(ApplicationUtils::StreamingAssetsPath()) / *cachePath);
        // A packaged file that is absent or broken does not parse, and the download below takes
        // over. A good one is answered without being written to the cache.
        if (const Result<Json> config = Json::Parse(packaged.Or(""))) co_return *config;
    }
    const Result<> downloaded = co_await downloader.DownloadAndCache(*url, path, largestDocument);
    if (!downloaded) co_return cannotGive(downloaded.Why());

    const auto text = co_await SystemUtils::TryReadFileTextAsync(path);
    // An unreadable file becomes empty text, which is no JSON, so it ends in the same failure as a
    // broken one.
    const Result<Json> config = Json::Parse(text.value_or(""));
    if (config) co_return *config;
    SystemUtils::TryDeleteFile(path); // or the game could never start again
    co_return NoConfig(Format("не могу десериализовать конфиг для типа: {0} по пути {1}. {2}", key, path, config.Why()));
}

std::string StaticContentLoader::InsertStringAfterLastSymbol(std::string initial, char symbol, const std::string& toInsert) {
    // With nothing to insert, the line below would still double the symbol, as in "a/b//c.json".
    if (initial.empty() || toInsert.empty()) return initial;
    // The symbol goes in ahead of the text, at the last symbol's place: in "a/b/c.json" that is
    // index 3, where "/Rus" is put before "/c.json".
    return initial.insert(initial.rfind(symbol), symbol + toInsert);
}

}
