// The stored answer about experiments, and each child's stored difficulties of the games.
#pragma once
#include "app/loop/GlobalModel.h"
#include "app/wire/GamesDifficulty.h"

namespace app::PersistedResponses {

// Unchecked: signing out stores the empty text.
void SaveAbtest(std::string_view text);
engine::Result<std::string> GetAbTest();

// The data is a GamesDifficultyResponse as JSON.
void SaveDifficultyOfGames(std::int64_t childId, const std::optional<std::string>& data);
// Without a stored record, the built-in difficulties for the model's language and user.
std::optional<GamesDifficultyResponse> GetDifficultyOfGames(std::optional<std::int64_t> uid, const GlobalModel& model);
void UpdateAllGamesDifficulty(std::int64_t childId, const std::string& difficulty, const GlobalModel& model);
void SaveDifficultyOfGame(std::int64_t childId, const std::string& gameId, const std::string& data, const GlobalModel& model);

}
