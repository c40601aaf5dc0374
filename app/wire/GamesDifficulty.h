// How hard each game is for a child: a level chosen by age, or "auto" for a game that adapts by itself.
#pragma once
#include "app/records/AgeCategory.h"
#include "app/records/Language.h"
#include "app/wire/BaseResponse.h"
#include <map>

namespace app {

struct GamesDifficultyResponse : BaseResponse {
    std::map<std::string, std::string> GamesDifficulty; // by game id
    std::map<AgeCategoryV2_0, std::string> DefaultGamesDifficulty;

    void Describe(engine::JsonMembers& members);
};

// Reads the built-in tables. Any thread may call; whatever goes wrong is logged.
namespace GamesDifficultyManager {

// A game that has no entry for the category is left out.
std::optional<GamesDifficultyResponse> TryDeserializeDifficultyOfGames(std::string_view data, AgeCategoryV2_0 childAgeCategory);
std::optional<GamesDifficultyResponse> TryGetDefaultGamesDifficulty(AgeCategoryV2_0 ageCategory, Language language);
// The table's text; empty if it cannot be read.
std::string GetMockGamesDifficulty(Language language);
// "Age-3-4"
std::string ConvertAgeCategoryV2_0ToStringFromCfg(AgeCategoryV2_0 category);

}

}
