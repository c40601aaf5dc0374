#include "app/hosting/GameHelper.h"
#include "app/content/UrlProtocols.h"
#include "app/hosting/WebGlGameConfigLoader.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Lists and objects also come as texts that hold them.
Json Unwrapped(const Json& value) {
    return value.IsText() ? Json::Parse(value.AsText()).Or(value) : value;
}

std::string DownloadUrlOf(const GameData& game) {
    return game.Build && game.Build->ProtocolUrl ? UrlProtocols::ResolveUrl(*game.Build->ProtocolUrl).Or("") : "";
}

}

std::optional<GameData> GameHelper::FindWebGlGame(std::string_view gameId) {
    const std::vector<GameData>& games = WebGlGameConfigLoader::Config->Games;
    const auto game = std::ranges::find(games, gameId, &GameData::Id);
    return game == games.end() ? std::nullopt : std::optional(*game);
}

bool GameHelper::IsWebGlGame(std::string_view gameId) {
    return FindWebGlGame(gameId).has_value();
}

bool GameHelper::IsBuildInGame(std::string_view gameId) {
    constexpr std::string_view ids[] = {"cats_3",
                                        "island-cindral-game",
                                        "blocks",
                                        "ruzirirurevo",
                                        "dots",
                                        "reading",
                                        "mirror",
                                        "meta-game",
                                        "constructor-cindral",
                                        "gravikchef",
                                        "sandbox1",
                                        "magicPaint",
                                        "memory",
                                        "math-cindral",
                                        "HW_runner",
                                        "tindrels",
                                        "animalpuzzle",
                                        "diner",
                                        "fairytale-game",
                                        "po-po-pomko",
                                        "dig",
                                        "mosaic",
                                        "bridges",
                                        "music-cindral",
                                        "maze",
                                        "ko-ko-kovinks"};
    return std::ranges::count(ids, gameId);
}

bool GameHelper::IsMapGame(std::string_view gameId) {
    return EqualsIgnoringCase(Trim(gameId), "game-map") || EqualsIgnoringCase(Trim(gameId), "velmira_map");
}

bool GameHelper::IsWebGlGameHorizontal(std::string_view gameId) {
    const std::optional<GameData> game = FindWebGlGame(gameId);
    return !game || game->Orientation == "horizontal";
}

std::string GameHelper::TryModifyGameId(std::string gameId, const Json& gameParams) {
    if (gameId.empty()) {
        DebugTarv::LogWarning(DebugTag::Client, "[GameHelper.TryModifyGameId] gameId is null or empty string");
        return gameId;
    }
    const Json params = Unwrapped(gameParams["params"]);
    for (const Json& item : params.Items()) {
        const Json param = Unwrapped(item);
        const std::string text = Unwrapped(param["value"])["text"].Plain();
        if (param["name"].AsText() == "gameIdIdentifyer" && !text.empty()) gameId += "_" + text;
    }
    return gameId;
}

std::filesystem::path GameHelper::WebGlPersistPath(std::string_view gameId) {
    return std::filesystem::path(ApplicationUtils::PersistentDataPath()) / gameId;
}

std::string GameHelper::GetDownloadUrlByGameId(std::string_view gameId) {
    return DownloadUrlOf(FindWebGlGame(gameId).value_or(GameData()));
}

std::string GameHelper::GetGameIdByDownloadUrl(std::string_view url) {
    for (const GameData& game : WebGlGameConfigLoader::Config->Games)
        if (game.Build && DownloadUrlOf(game) == url) return game.Id;
    return "";
}

std::string GameParamsUtils::TryGetGameType(const Json& gameParams) {
    std::string type;
    for (const Json& param : gameParams["params"].Items()) {
        if (ToLower(Trim(param["name"].Plain())) != "type") continue;
        const std::vector<const Json*> texts = param.FindAll("text");
        type = texts.size() == 1 ? texts.front()->Plain() : "";
    }
    return type;
}

bool GameParamsUtils::NeedsGyroscope(const Json& gameParams) {
    for (const Json& param : gameParams["params"].Items())
        if (param["name"].AsText() == "gyroscope") return ToLower(param["value"]["text"].AsText()) == "on";
    return false;
}

}
