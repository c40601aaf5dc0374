/*
 * Implements the changes to the global model that take more than one assignment: dropping the
 * user, changing one game's difficulty, using up a token drop and resetting for a restart. The
 * loop's rules call these while they handle a message.
 */
#include "app/loop/GlobalModel.h"
#include "common/log/DebugTarv.h"

using namespace common;
using namespace engine;

namespace app {

void WebGameInfo::Describe(JsonMembers& members) {
    members("id", id);
    members("version", version);
    members("game_content_event_name", game_content_event_name);
    members("gameParams", gameParams);
}

void GlobalModel::DropUserToDefault() {
    CurrentVentrel = AMCurrentVentrel::CreateDefault();
    User = User::CreateDefault();
}

void GlobalModel::UpdateGameDifficulty(const std::string& gameId, const std::string& difficulty) {
    const std::string start = "[AppUpdater.Update] msg is Msg.UpdateGameDifficulty _globalModel.DifficultyOfGames ";
    if (!DifficultyOfGames) DebugTarv::LogWarning(DebugTag::Client, start + "is null");
    else if (DifficultyOfGames->contains(gameId)) DifficultyOfGames->at(gameId) = difficulty;
    else DebugTarv::LogWarning(DebugTag::Client, start + "not contains item with key " + gameId);
}

bool GlobalModel::TakeTokenDrop() {
    if (ForceTokenDropsRemaining < 1) return false;
    ForceTokenDropsRemaining--;
    return true;
}

// The language, the chosen difficulties, the configuration and the remaining token drops are left
// as they are.
std::optional<Cancellation> GlobalModel::ResetForRestart() {
    IsInStartOnboarding = false;
    FunnelReopened = false;
    AssetsForTileCatalogHandled = false;
    RestartOnGetFocus = false;
    IsMessengerOpened = false;
    DropUserToDefault();
    DefaultDifficultyOfGames.reset(); // makes the next start choose all difficulties anew
    // Puts a fresh cancellation in place for the next run and hands out the old one. Without the
    // exchange, cancelling the old work would also end the new. The answer is empty if there was
    // none before.
    return std::exchange(LoadingCts, Cancellation());
}

}
