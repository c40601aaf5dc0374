/*
 * Loads the list of web games and publishes it as the shared Config. Load asks the content store
 * for the text at the given address, turns to the packaged list only if that fails while Config
 * has no games, and gives the result to GameConfig::Parse. Config is exchanged for a new object
 * and not altered in place, so whoever still holds the old pointer keeps a complete list.
 */
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/content/ContentStore.h"
#include "app/content/PackagedContent.h"
#include "app/content/UrlProtocols.h"
#include "app/webcontent/BundleFolders.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr char packagedList[] = "squidex-object/dc0acf63-174a-43ab-8dd4-9ee5279aea5b";
constexpr double patience = 3; // seconds, for a list that the device has never seen

}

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
    // Bad entries do not spoil the others: of three entries with one unreadable, two games remain
    // and the parse succeeds.
    for (const Json& entry : (*json)["games"].Items()) {
        const Result<GameData> game = FromJson<GameData>(entry);
        if (game && IsPlainName(game->Id)) config.Games.push_back(*game);
        else DebugTarv::LogError(DebugTag::Critical, "[WebGlGameConfigLoader] this entry is left out: " + entry.Compact());
    }
    return config;
}

Task<> WebGlGameConfigLoader::Load(ContentStore* content, std::string webGlGamesUrl) {
    // Text that is no JSON becomes an empty value here, and so counts as no list.
    const auto isList = [](const std::string& text) { return Json::Parse(text).Or({})["games"].IsList(); };
    const std::string writer = "[WebGlGameConfigLoader] ";
    const Result<std::string> url = UrlProtocols::AddressOf(webGlGamesUrl);
    DebugTarv::Log(DebugTag::Client, writer + "WebGlGames DataBase Url: " + (url ? *url : url.Why()));
    std::optional<std::string> text;
    if (url) text = co_await content->configs.LoadText(*url, isList, patience);
    // A bad address must not cost the family the games that came with the app.
    if (!text && Config->Games.empty())
        text = co_await SystemUtils::TryReadFileTextAsync(PackagedContent::Find(packagedList).value_or(""));

    // Without any text an empty string is parsed, which is no JSON, so the parse fails and Config
    // stays as it was.
    const Result<GameConfig> loaded = GameConfig::Parse(text.value_or(""));
    if (loaded) Config = std::make_shared<GameConfig>(*loaded);
    DebugTarv::Log(DebugTag::Client,
                   writer + (loaded ? "WebGlGames config is loaded." : "WebGlGames config is not loaded. " + loaded.Why()));
}

}
