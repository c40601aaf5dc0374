#include "app/backend/PersistedResponses.h"
#include "app/data/RealmDatabase.h"

namespace app::PersistedResponses {

void SaveAbtest(std::string_view text) {
    RealmDatabase::SaveAbTest(text);
}

engine::Result<std::string> GetAbTest() {
    return RealmDatabase::GetAbTest();
}

void SaveDifficultyOfGames(std::int64_t childId, const std::optional<std::string>& data) {
    if (data) RealmDatabase::SaveDifficultyOfGames(childId, *data);
}

std::optional<GamesDifficultyResponse> GetDifficultyOfGames(std::optional<std::int64_t> uid, const GlobalModel& model) {
    if (auto stored = uid ? RealmDatabase::GetDifficultyOfGames(*uid).Or(std::nullopt) : std::nullopt) return stored;
    const std::string builtIn = GamesDifficultyManager::GetMockGamesDifficulty(model.Language());
    return GamesDifficultyManager::TryDeserializeDifficultyOfGames(builtIn, model.User.Personal.AgeCategory());
}

void UpdateAllGamesDifficulty(std::int64_t childId, const std::string& difficulty, const GlobalModel& model) {
    if (!RealmDatabase::GetDifficultyOfGames(childId)) return; // the built-in ones would replace what cannot be read now
    GamesDifficultyResponse all = GetDifficultyOfGames(childId, model).value_or(GamesDifficultyResponse{});
    for (auto& [gameId, ofGame] : all.GamesDifficulty) ofGame = difficulty;
    SaveDifficultyOfGames(childId, engine::ToJsonText(all));
}

void SaveDifficultyOfGame(std::int64_t childId, const std::string& gameId, const std::string& data, const GlobalModel& model) {
    if (data.empty()) return;
    // The first is stored with those of all other games, which go by the age of this child, once the back end has told it.
    std::optional<AgeCategoryV2_0> age;
    if (std::max<std::int64_t>(model.User.Auth.Puid, 0) == childId) age = model.User.Personal.AgeCategory();
    RealmDatabase::SaveDifficultyOfGame(childId, gameId, data, model.Language(), age);
}

}
