/*
 * Answers questions about a game from two sources: a fixed table that ties built-in games and maps
 * to their scenes, and the web games' configuration, which is searched anew on each call and so
 * follows a newly loaded list. The launch parameters are read separately, from Json that may be
 * malformed; what does not fit is passed over or gives an empty answer. The lookups need
 * WebGlGameConfigLoader::Config to be set, if only to an empty configuration.
 */
#include "app/hosting/GameHelper.h"
#include "app/content/UrlProtocols.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// The games whose scenes have names of their own.
constexpr std::pair<std::string_view, GameScene> sceneOfGame[] = {
    {"dig", GameScene::Dig_2_0_RootScene},
    {"maze", GameScene::Maze_2_0_RootScene},
    {"reading", GameScene::Reading_4_0_RootScene},
    {"mosaic", GameScene::Mosaic_scene},
    {"magicPaint", GameScene::Vellicor_RootScene},
    {"blocks", GameScene::Blocks_RootScene},
    {"ruzirirurevo", GameScene::RuziriRurevo_2_0_RootScene},
    {"dots", GameScene::Dots_RootScene},
    {"gravikchef", GameScene::GravikChef_2_0_RootScene},
    {"meta-game", GameScene::MetaRootScene},
    {"fairytale-game", GameScene::Fairytales_RootScene},
    {"island-cindral-game", GameScene::IslandScene},
    {"sandbox1", GameScene::Sandbox_1_0_RootScene},
    {"cats_3", GameScene::Cats_3_RootsScene},
    {"diner", GameScene::Diner_RootScene},
    {"mirror", GameScene::Mirror_RootScene},
    {"animalpuzzle", GameScene::animalpuzzle},
    {"memory", GameScene::memory},
    {"math-cindral", GameScene::Math_cindral_RootScene},
    {"bridges", GameScene::Bridges_RootScene},
    {"game-map", GameScene::GameMap_RootsScene},
    {"music-cindral", GameScene::Music_GameScene},
    {"constructor-cindral", GameScene::ConstructorRoot},
    {"HW_runner", GameScene::TractorRoot},
    {"ko-ko-kovinks", GameScene::KovinksRoot},
    {"po-po-pomko", GameScene::PomkoRoot},
    {"velmira_map", GameScene::VelmiraRoot},
    {"tindrels", GameScene::TindrelsRoot},
};

// Lists and objects also come as texts that hold them.
Json Unwrapped(const Json& value) {
    // A text that does not parse is kept as it is, so a plain word stays a word, while "{\"text\":
    // \"b\"}" becomes an object.
    return value.IsText() ? Json::Parse(value.AsText()).Or(value) : value;
}

// Empty if the game has no build, the build has no address, or the address cannot be resolved.
std::string DownloadUrlOf(const GameData& game) {
    return game.Build && game.Build->ProtocolUrl ? UrlProtocols::ResolveUrl(*game.Build->ProtocolUrl).Or("") : "";
}

}

// Returns a copy, which stays valid when the configuration is replaced.
std::optional<GameData> GameHelper::FindWebGlGame(std::string_view gameId) {
    const std::vector<GameData>& games = WebGlGameConfigLoader::Config->Games;
    const auto game = std::ranges::find(games, gameId, &GameData::Id);
    return game == games.end() ? std::nullopt : std::optional(*game);
}

bool GameHelper::IsWebGlGame(std::string_view gameId) {
    return FindWebGlGame(gameId).has_value();
}

std::optional<GameScene> GameHelper::GetSceneName(std::string_view gameId) {
    for (const auto& [id, scene] : sceneOfGame)
        if (id == gameId) return scene;
    return std::nullopt;
}

// The table also holds the two maps, so having a scene is not enough.
bool GameHelper::IsBuildInGame(std::string_view gameId) {
    return GetSceneName(gameId) && !IsMapGame(gameId);
}

bool GameHelper::IsMapGame(std::string_view gameId) {
    return EqualsIgnoringCase(Trim(gameId), "game-map") || EqualsIgnoringCase(Trim(gameId), "velmira_map");
}

// For a listed web game, whatever is not exactly "horizontal" counts as upright, "Horizontal"
// included.
bool GameHelper::IsWebGlGameHorizontal(std::string_view gameId) {
    const std::optional<GameData> game = FindWebGlGame(gameId);
    return !game || game->Orientation == "horizontal";
}

// Each level may come wrapped in a text: the list, an entry in it and the entry's value. With the
// values "a" and "b" the id "g" becomes "g_a_b". An empty id is returned unchanged, so no name is
// made of parameters alone.
std::string GameHelper::TryModifyGameId(std::string gameId, const Json& gameParams) {
    if (gameId.empty()) {
        DebugTarv::LogWarning(DebugTag::Client, "[GameHelper.TryModifyGameId] gameId is null or empty string");
        return gameId;
    }
    const Json params = Unwrapped(gameParams["params"]);
    for (const Json& item : params.Items()) {
        const Json param = Unwrapped(item);
        const std::string text = Unwrapped(param["value"])["text"].Plain();
        // An entry without text adds nothing, not even the "_".
        if (param["name"].AsText() == "gameIdIdentifyer" && !text.empty()) gameId += "_" + text;
    }
    return gameId;
}

// The id is used as a folder name and must be a relative one: joining an absolute path would
// replace the data folder.
std::filesystem::path GameHelper::WebGlPersistPath(std::string_view gameId) {
    return std::filesystem::path(ApplicationUtils::PersistentDataPath()) / gameId;
}

std::string GameHelper::GetDownloadUrlByGameId(std::string_view gameId) {
    return DownloadUrlOf(FindWebGlGame(gameId).value_or(GameData()));
}

// Compares resolved addresses, so the url must be given in that form. If two games share one, the
// first in the list is the answer.
std::string GameHelper::GetGameIdByDownloadUrl(std::string_view url) {
    for (const GameData& game : WebGlGameConfigLoader::Config->Games)
        if (game.Build && DownloadUrlOf(game) == url) return game.Id;
    return "";
}

// Each matching entry overwrites the result, even with an empty text, so the last one decides.
std::string GameParamsUtils::TryGetGameType(const Json& gameParams) {
    std::string type;
    for (const Json& param : gameParams["params"].Items()) {
        if (ToLower(Trim(param["name"].Plain())) != "type") continue;
        // The text may lie in the entry itself or inside its value. Two of them contradict each
        // other, and then neither is used.
        const std::vector<const Json*> texts = param.FindAll("text");
        type = texts.size() == 1 ? texts.front()->Plain() : "";
    }
    return type;
}

// The first entry of that name decides, unlike the type above. Its value may be written in any
// letter case, its name may not.
bool GameParamsUtils::NeedsGyroscope(const Json& gameParams) {
    for (const Json& param : gameParams["params"].Items())
        if (param["name"].AsText() == "gyroscope") return ToLower(param["value"]["text"].AsText()) == "on";
    return false;
}

}
