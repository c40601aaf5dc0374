/*
 * Turns the text of a game map's configuration into launch parameters. The text is parsed once,
 * launch messages are built from it for the "meta" game and for the games of each iteration, and
 * the result is set as a single entry under "params". Trouble with a named value travels as an
 * exception up to AddParamsFromConfig, which logs it and returns the parameters without the entry.
 * A "meta" or game node that is no object is logged where it is found and leaves a null in its
 * place.
 */
#include "app/catalog/config/GameMapHelper.h"
#include "app/loop/session/CatalogLaunchGameMessage.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app::catalog::GameMapHelper {

namespace {

void Complain(const std::string& text) {
    DebugTarv::LogError(DebugTag::Critical, text);
}

// At any depth; null if it is absent.
Json Lookup(const Json& in, const std::string& name) {
    const std::vector<const Json*> found = in.FindAll(name);
    // The search goes to any depth, so two hits leave it open which one is meant. A game such as
    // {"level": 2, "params": [{"level": 3}]} has two and is refused.
    if (found.size() > 1) throw Exception("[GameMapHelper.AddParamsFromConfig] \"" + name + "\" occurs more than once");
    return found.empty() ? Json() : *found.front();
}

// An absent name and an explicit null both give `otherwise`. A value that is there but does not
// convert to T throws, so a mistyped field does not pass as the default.
template <class T> T LookupOr(const Json& in, const std::string& name, T otherwise) {
    const Json found = Lookup(in, name);
    if (found.IsNull()) return otherwise;
    const Result<T> value = FromJson<T>(found);
    if (!value) throw Exception("[GameMapHelper.AddParamsFromConfig] \"" + name + "\": " + value.Why());
    return *value;
}

std::string LaunchMessage(const Json& game, const std::string& configUrl) {
    return ToJsonText(CatalogLaunchGameMessage{
        .gameId = LookupOr<std::string>(game, "gameId", "meta-game"),
        .configUrl = LookupOr(game, "configUrl", configUrl),
        .gameParams =
            Json::Members{{"difficulty", "easy"}, {"gamer", "Child"}, {"params", LookupOr(game, "params", Json::List())}}});
}

std::string GenerateLaunchMetaGameMsg(const Json& config, const std::string& configUrl, const std::string& cfg) {
    // Asked apart from Lookup, which gives null both for a missing name and for a null value. A
    // missing "meta" gives up the whole map; one that is no object only yields the text "null".
    if (config.FindAll("meta").empty())
        throw Exception("[GameMapHelper.GenerateLaunchMetaGameMsg] metaGameToken is null in config from url " + configUrl +
                        ". cfg: " + cfg);
    const Json meta = Lookup(config, "meta");
    if (meta.IsObject()) return LaunchMessage(meta, configUrl);
    Complain("[GameMapHelper.GenerateLaunchMetaGameMsg] parse metaGameToken exception: expected an object");
    return "null";
}

Json GenerateGameData(const Json& game, const std::string& configUrl) {
    if (game.IsObject())
        return Json::Members{{"base_level", LookupOr(game, "level", 1)}, {"base_payload", LaunchMessage(game, configUrl)}};
    Complain("[GameMapHelper.GenerateGameData] parse gameJObjToken exception: expected an object");
    // The null keeps the entry's place in the list, so the games after it keep their positions.
    return {};
}

Json Iterations(const Json& config, const std::string& configUrl) {
    Json::List iterations;
    for (const Json& iteration : LookupOr(config, "iterations", Json::List())) {
        Json::List games;
        for (const Json& game : LookupOr(iteration, "games", Json::List())) games.push_back(GenerateGameData(game, configUrl));
        iterations.push_back(Json::Members{{"games", games}});
    }
    return iterations;
}

}

Json AddParamsFromConfig(const std::string& cfg, const std::string& configUrl, Json gameParams) {
    if (gameParams.IsNull()) gameParams = Json::Members{};
    const Result<Json> config = Json::Parse(cfg);
    if (!config || !config->IsObject()) {
        Complain("[GameMapHelper.AddParamsFromConfig] parse cfg exception: " + (config ? "expected an object" : config.Why()));
        return gameParams;
    }
    try {
        const Json::Members value{{"meta_payload", GenerateLaunchMetaGameMsg(*config, configUrl, cfg)},
                                  {"config", Iterations(*config, configUrl)}};
        const Json entry = Json::Members{{"name", "gameMapConfig"},
                                         {"value", value},
                                         {"iteration-cycle-index", LookupOr(*config, "iteration-cycle-index", 0)}};
        // Reached only when all parts are built: an exception above leaves `gameParams` without a
        // half-made entry.
        gameParams.Set("params", Json::List{entry});
    } catch (const Exception& failure) { // the iris is closed by now, so the launch must go on
        Complain(failure.what());
    }
    return gameParams;
}

}
