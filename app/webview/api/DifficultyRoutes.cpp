// How hard each game is for this child.
#include "app/backend/GamesDifficultyManagerHelper.h"
#include "app/backend/PersistedResponses.h"
#include "app/messages/Loops.h"
#include "app/webview/api/PageRoute.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

// Fills the table lazily: the helper runs only while the model's optional is empty, and success is
// judged by looking at the model again, not by anything the helper reports. After a true, the
// handlers below may dereference DifficultyOfGames.
bool TryInitializeDifficultyOfGames() {
    IGlobalModel& global = Loops::Global();
    if (!global.DifficultyOfGames)
        GamesDifficultyManagerHelper::TryInitializeDifficultyOfAllGames(Needed(AppUpdater::Instance),
                                                                        global.User.Personal.AgeCategory());
    return global.DifficultyOfGames.has_value();
}

// The caller's name goes into the reason, and the body is passed on as it is, so each route keeps
// its own wording for this one failure.
Response NotInitialized(const std::string& who, const std::string& body) {
    return Respond400(who + " CreateDifficultyOfGamesIfIsEmpty failed", body);
}

// Reads no body, so a request with an empty one is answered too.
Response GetAllGamesDifficulty(const Request& request) {
    if (TryInitializeDifficultyOfGames()) return RespondJson(ToJsonText(Loops::Global().DifficultyOfGames));
    return NotInitialized("[WebServerMessageHandler.GetAllGamesDifficulty]", request.path + " Error on [GetAllGamesDifficulty]");
}

// A word, such as "easy". All that pages set lies in one record, which a longer text would make slow to read.
std::optional<std::string> ShortText(const Body& body, const std::string& name) {
    // A missing member passes through as nullopt, and the callers decide what to say about it.
    // Only a text that is there can be too long.
    const std::optional<std::string> text = body.TextIfThere(name);
    // The size is in bytes, not letters: 100 bytes pass and 101 throw, so a word in two-byte
    // letters may have 50 of them. The throw ends in the route's refusal, which makes this message
    // the reason of a 400.
    if (text && text->size() > 100) throw ArgumentException("The " + name + " is too long");
    return text;
}

// Checks the request before it fills the table, so one without a difficulty changes nothing.
Response PostAllGamesDifficulty(const Request& request) {
    const std::string error = request.path + " Error on [PostAllGamesDifficulty]";
    const std::optional<std::string> difficulty = ShortText(Body(request), "difficulty");
    if (!difficulty) return Respond400("request not contains difficulty", error);
    if (!TryInitializeDifficultyOfGames()) return NotInitialized("AppUpdater.GlobalModel.PostAllGamesDifficulty", error);
    IGlobalModel& global = Loops::Global();
    // The record is updated before the model is set. The answer is written after both, so it shows
    // the table as they left it.
    PersistedResponses::UpdateAllGamesDifficulty(global.PlayerId(), *difficulty, global);
    GamesDifficultyManagerHelper::SetAllGamesDifficulty(*AppUpdater::Instance, *difficulty);
    return RespondJson(ToJsonText(global.DifficultyOfGames));
}

Response PostGamesDifficulty(const Request& request) {
    const std::string error = request.path + " Error on [PostGamesDifficulty] ";
    const Body body(request);
    // Both texts are read before either is checked for absence. A request without game_id but with
    // a difficulty of 101 bytes is therefore refused for the length, not for the missing game.
    const std::optional<std::string> game = ShortText(body, "game_id"), difficulty = ShortText(body, "difficulty");
    if (!game) return Respond400("request not contains game_id!", error + "gameIdJToken == null");
    if (!difficulty)
        return Respond400("request not contains difficulty for game_id: " + *game, error + "gameDifficultyJToken == null");
    if (!TryInitializeDifficultyOfGames())
        return NotInitialized("[WebServerMessageHandler.PostGamesDifficulty] ", error + "initResult is false");
    // The choice goes into the record first and then to the app. The page gets a bare OK, not the
    // table that the route for all games returns.
    PersistedResponses::SaveDifficultyOfGame(Loops::Global().PlayerId(), *game, *difficulty, Loops::Global());
    Loops::App().updateGameDifficulty(*game, *difficulty);
    return RespondOk();
}

Response GetGamesDifficulty(const Request& request) {
    const std::string error = request.path + " Error on [GetGamesDifficulty]";
    // The length limit of ShortText is not applied here, since this id is only looked up and not
    // stored.
    const std::optional<std::string> game = Body(request).TextIfThere("game_id");
    if (!game) return Respond400("request not contains game_id!", error);
    if (!TryInitializeDifficultyOfGames()) return NotInitialized("[WebServerMessageHandler.GetGamesDifficulty] ", error);
    // The dereference relies on the check above having returned true. The reference is used up
    // before the function returns, with no wait in between.
    const auto& all = *Loops::Global().DifficultyOfGames;
    // Asking contains first keeps at from throwing for an unknown game, so the page gets the
    // reason below, which names the game_id.
    if (all.contains(*game)) return RespondJson(all.at(*game));
    return Respond400("AppUpdater.GlobalModel.DifficultyOfGames not contains data for game with game_id: " + *game, error);
}

Response HandleGetDefaultGamesDifficulty(const Request& request) {
    const std::string error = request.path + " Error on [HandleGetDefaultGamesDifficulty]";
    if (!TryInitializeDifficultyOfGames())
        return NotInitialized("[WebServerMessageHandler.HandleGetDefaultGamesDifficulty]", error);
    // The defaults need their own check. Initialization looks at DifficultyOfGames alone, so it
    // can succeed while this table is still empty.
    const auto& byAge = Loops::Global().DefaultDifficultyOfGames;
    return byAge ? RespondJson(ToJsonText(*byAge)) : Respond400("AppUpdater.GlobalModel.DefaultDifficultyOfGames is null", error);
}

}

PageRoutes DifficultyRoutes() {
    // Two entries share "/game/difficulty/all" and are told apart by method, so a PUT there gets a
    // 501. The other three leave the method empty and take any. Handlers that read a body are
    // refused with Echoed, which returns that body to the page, and those that read none with
    // Named.
    return {
        {.key = "/game/difficulty/all",
         .handler = GetAllGamesDifficulty,
         .refusal = Named("GetAllGamesDifficulty"),
         .method = "GET"},
        {.key = "/game/difficulty/all",
         .handler = PostAllGamesDifficulty,
         .refusal = Echoed("PostAllGamesDifficulty"),
         .method = "POST"},
        {"/game/difficulty/set", PostGamesDifficulty, Echoed("PostGamesDifficulty")},
        {"/game/difficulty/get", GetGamesDifficulty, Echoed("GetGamesDifficulty")},
        {"/game/difficulty/default", HandleGetDefaultGamesDifficulty, Named("HandleGetDefaultGamesDifficulty")},
    };
}

}
