/*
 * Turns a difficulty table into the levels for one age category. The path runs from the packaged
 * file for a language, through parsing and the checks on the table's outline, to ReadGames and
 * ReadDefaults. A flaw in one game's data may cost only that game, while a broken table yields no
 * result at all; both are logged. The functions share no state of their own.
 */
#include "app/wire/GamesDifficulty.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace common;
using namespace engine;

namespace app {

// This is the record's own JSON, not the table's: here "games" is an object of levels by id, while
// the table has a list of game objects. That is why the table is read by hand below.
void GamesDifficultyResponse::Describe(JsonMembers& members) {
    members("games", GamesDifficulty);
    members("default", DefaultGamesDifficulty);
    BaseResponse::Describe(members);
}

namespace GamesDifficultyManager {

namespace {

// Returns nullopt so that a caller can log and give up in one return statement, whatever optional
// it returns.
template <class... Values> std::nullopt_t Missing(std::string_view format, const Values&... values) {
    DebugTarv::LogWarning(DebugTag::Client, "[GamesDifficultyManager.TryDeserialize] " + Format(format, values...));
    return std::nullopt;
}

std::nullopt_t Unreadable(const std::string& why) {
    DebugTarv::LogErrorFormat(
        DebugTag::Client, "[GamesDifficultyManager.TryDeserializeDifficultyOfGames] exception: bad data with message: {0}", why);
    return std::nullopt;
}

std::map<AgeCategoryV2_0, std::string> ReadDefaults(const Json& defaults) {
    std::map<AgeCategoryV2_0, std::string> byCategory;
    // Walks the known categories, not the keys of the table, so unknown keys are ignored and a
    // category without an entry is left out silently.
    for (const EnumNames::Member& member : NamesOf(AgeCategoryV2_0{}).members) {
        const auto category = AgeCategoryV2_0(member.value);
        if (const Json* entry = defaults.FindExact(ConvertAgeCategoryV2_0ToStringFromCfg(category)))
            byCategory[category] = entry->Plain();
    }
    return byCategory;
}

std::optional<std::string> FixedDifficulty(const Json& game, const Json& id, const std::string& categoryKey) {
    const Json* byCategory = game.FindExact("difficulty");
    if (!byCategory)
        return Missing("jToken of game difficulties with gameId {0} is not Auto and not contains difficulties: {1} ", id, game);
    // Plain gives text for any kind of value: the number 2 becomes "2".
    if (const Json* difficulty = byCategory->FindExact(categoryKey)) return difficulty->Plain();
    return Missing("jToken of game difficulty with gameId {0} is not Auto and not contains difficulty for {1} : {2} ", id,
                   categoryKey, game);
}

// Skips a game that lacks its id or a level, but fails as a whole on a wrong type of list, an
// unreadable isAuto or a repeated id.
Result<std::map<std::string, std::string>> ReadGames(const Json& games, const std::string& categoryKey) {
    if (!games.IsList()) return Failure{"games: expected a list"};
    std::map<std::string, std::string> byGame;
    for (const Json& game : games.Items()) {
        const Json* id = game.FindExact("gameId");
        if (!id) {
            Missing("jToken of game difficulty not contains gameId: {0}", game);
            continue;
        }
        const Json* autoFlag = game.FindExact("isAuto");
        // A missing isAuto counts as false; a value such as "maybe" is a failure.
        const Result<bool> isAuto = autoFlag ? FromJson<bool>(*autoFlag) : false;
        if (!isAuto) return Failure{Format("isAuto of {0}: {1}", *id, isAuto.Why())};
        // The level is looked up only for a game that is not automatic, so an automatic one needs
        // no "difficulty" and any it has is ignored.
        const std::optional<std::string> difficulty = *isAuto ? "auto" : FixedDifficulty(game, *id, categoryKey);
        // emplace does not overwrite, so a false second means the id is already there. Skipped
        // games are never entered and cannot cause this failure.
        if (difficulty && !byGame.emplace(id->Plain(), *difficulty).second) return Failure{Format("{0} is listed twice", *id)};
    }
    return byGame;
}

}

std::optional<GamesDifficultyResponse> TryDeserializeDifficultyOfGames(std::string_view data, AgeCategoryV2_0 childAgeCategory) {
    const Result<Json> table = Json::Parse(data);
    if (!table) return Unreadable(table.Why());
    if (!table->IsObject()) return Unreadable("expected an object");
    // "default" is checked before "games", and each check returns at once, so a table that lacks
    // both logs one line.
    const Json* defaults = table->FindExact("default");
    if (!defaults) return Missing("data for deserialize not contains default");
    const Json* games = table->FindExact("games");
    if (!games) return Missing("data for deserialize not contains games");

    const auto byGame = ReadGames(*games, ConvertAgeCategoryV2_0ToStringFromCfg(childAgeCategory));
    if (!byGame) return Unreadable(byGame.Why());
    return GamesDifficultyResponse{.GamesDifficulty = *byGame, .DefaultGamesDifficulty = ReadDefaults(*defaults)};
}

std::optional<GamesDifficultyResponse> TryGetDefaultGamesDifficulty(AgeCategoryV2_0 ageCategory, Language language) {
    const std::string data = GetMockGamesDifficulty(language);
    auto difficulty = TryDeserializeDifficultyOfGames(data, ageCategory);
    // The reason is already logged by then; this line adds the category and the raw text.
    if (!difficulty)
        DebugTarv::LogErrorFormat(
            DebugTag::Client, "[GamesDifficultyManager.TryGetGamesDifficulty] resp is null for ageCategory = {0}; rawData = {1}",
            ageCategory, data);
    return difficulty;
}

std::string GetMockGamesDifficulty(Language language) {
    // Language::Rus gives "rus-game-difficulty-config-mock.json", so a new language needs a file
    // named this way.
    const std::string name = ToLower(NameOf(language)) + "-game-difficulty-config-mock.json";
    const Result<std::string> text = ReadFile(PackagedRoot() / "app/resources" / name);
    // Logged before Or replaces the failure with an empty text and the reason is lost.
    if (!text) DebugTarv::LogWarning(DebugTag::Client, "[GamesDifficultyManager.GetMockGamesDifficulty] " + text.Why());
    return text.Or("");
}

std::string ConvertAgeCategoryV2_0ToStringFromCfg(AgeCategoryV2_0 category) {
    // Age_5_6 becomes "Age-5-6". The table's keys must match this exactly, because they are looked
    // up with FindExact.
    return Replace(NameOf(category), "_", "-");
}

}

}
