#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/webcontent/BundleFolders.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

void GameData::Describe(JsonMembers& members) {
    members("id", Id);
    members("build", Build);
    members("orientation", Orientation);
    members("devUrl", DevUrl);
}

Result<GameConfig> GameConfig::Parse(std::string_view text) {
    const Result<Json> json = Json::Parse(text);
    if (!json) return Failure{json.Why()};
    if (!(*json)["games"].IsList()) return Failure{"there is no list of games"};
    GameConfig config;
    for (const Json& entry : (*json)["games"].Items()) {
        const Result<GameData> game = FromJson<GameData>(entry);
        if (game && IsPlainName(game->Id)) config.Games.push_back(*game);
        else DebugTarv::LogError(DebugTag::Critical, "[WebGlGameConfigLoader] this entry is left out: " + entry.Compact());
    }
    return config;
}

Task<> WebGlGameConfigLoader::Load(ContentStore* content, std::string webGlGamesUrl) {
    const Result<std::string> url = UrlProtocols::ResolveUrlByPath(webGlGamesUrl);
    if (!url) throw ArgumentException(url.Why());
    DebugTarv::Log(DebugTag::Client, "[WebGlGameConfigLoader] WebGlGames DataBase Url: " + *url);

    const std::string cached =
        (co_await content->requests.RequireWebDependencyFreshCache(*url, 1, false, largestDocument)).value_or("");
    const std::string packaged = fs::path(ApplicationUtils::StreamingAssetsPath()) / RequireCachePath(*url);
    std::error_code ignored;
    const auto text = co_await SystemUtils::TryReadFileTextAsync(fs::exists(cached, ignored) ? cached : packaged);
    const Result<GameConfig> loaded = GameConfig::Parse(text.value_or(""));
    if (loaded) Config = std::make_shared<GameConfig>(*loaded);
    DebugTarv::Log(DebugTag::Client, loaded ? "[WebGlGameConfigLoader] WebGlGames config is loaded."
                                            : "[WebGlGameConfigLoader] WebGlGames config is not loaded. " + loaded.Why());
}

}
