// Fills and overwrites the difficulties in the app's model, for pages that ask. Storing them is the caller's job.
#pragma once
#include "app/records/AgeCategory.h"

namespace app {

class AppUpdater;

namespace GamesDifficultyManagerHelper {

// From the built-in table of the app's language.
bool TryInitializeDifficultyOfAllGames(const AppUpdater& loop, AgeCategoryV2_0 ageCategory);
// Does nothing before the difficulties are initialised.
void SetAllGamesDifficulty(const AppUpdater& loop, const std::string& difficulty);

}

}
