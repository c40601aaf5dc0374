// What a game's id and its launch parameters say. For the main thread.
#pragma once
#include "app/scenes/GameScene.h"
#include "engine/storage/Json.h"
#include <filesystem>

namespace app {

struct GameData;

namespace GameHelper {

// Of the web games' configuration; none if it has no such id.
std::optional<GameData> FindWebGlGame(std::string_view gameId);
bool IsWebGlGame(std::string_view gameId);
// Of a built-in game or a map, by its exact id.
std::optional<GameScene> GetSceneName(std::string_view gameId);
bool IsBuildInGame(std::string_view gameId);
// Letter case and blanks at the ends do not count.
bool IsMapGame(std::string_view gameId);
// True for all but the web games that stand upright.
bool IsWebGlGameHorizontal(std::string_view gameId);

// The id with "_" and the text of each "gameIdIdentifyer" parameter: its name in analytics.
std::string TryModifyGameId(std::string gameId, const engine::Json& gameParams);

std::filesystem::path WebGlPersistPath(std::string_view gameId);
// The resolved address of a web game's archive, and back. Empty if there is none.
std::string GetDownloadUrlByGameId(std::string_view gameId);
std::string GetGameIdByDownloadUrl(std::string_view url);

}

namespace GameParamsUtils {

// The text of the last parameter named "type"; empty if there is none, or the parameters are odd.
std::string TryGetGameType(const engine::Json& gameParams);
bool NeedsGyroscope(const engine::Json& gameParams);

}

}
