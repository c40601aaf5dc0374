/*
 * Reads difficulties from the built-in table or from the model, and passes the result on as
 * messages to the app's loop without writing to the model itself.
 */
#include "app/backend/GamesDifficultyManagerHelper.h"
#include "app/loop/AppUpdater.h"
#include "app/wire/GamesDifficulty.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app::GamesDifficultyManagerHelper {

bool TryInitializeDifficultyOfAllGames(const AppUpdater& loop, AgeCategoryV2_0 ageCategory) {
    const std::string table = GamesDifficultyManager::GetMockGamesDifficulty(loop.GlobalModel().Language());
    if (table.empty()) {
        DebugTarv::LogError(
            DebugTag::Client,
            "[GamesDifficultyManagerHelper.TryInitializeDifficultyOfAllGames] mockConfig is null or empty string");
        return false;
    }
    const auto difficulty = GamesDifficultyManager::TryDeserializeDifficultyOfGames(table, ageCategory);
    // Both messages come after this check, so a table that cannot be read changes nothing and
    // announces nothing.
    if (!difficulty) return false;
    loop.msgs.updateGamesDifficulty(difficulty->GamesDifficulty, difficulty->DefaultGamesDifficulty);
    loop.msgs.allGamesDifficultyInited();
    return true;
}

void SetAllGamesDifficulty(const AppUpdater& loop, const std::string& difficulty) {
    // A copy, so the loop over the games leaves the model alone; the new levels travel in the
    // message below. Only games already in the map get the difficulty, none are added.
    std::optional<TextMap> games = loop.GlobalModel().DifficultyOfGames;
    if (!games)
        return DebugTarv::LogError(DebugTag::Client,
                                   "[GamesDifficultyManagerHelper.SetAllGamesDifficulty] msg is "
                                   "Msg.SetAllGamesDifficulty AppUpdater.GlobalModel.DifficultyOfGames is null");
    for (auto& [gameId, level] : *games) level = difficulty;
    loop.msgs.setAllGamesDifficulty(*games, difficulty);
}

}
