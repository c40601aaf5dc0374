#include "app/backend/PersistedResponses.h"
#include "app/data/testing/TestDataFolder.h"
#include <gtest/gtest.h>

using namespace app;

TEST(PersistedResponses, TheFirstChangedDifficultyIsKeptAndSparesTheOtherGames) {
    const TestDataFolder data;
    GlobalModel model;
    model.User.Personal.BirthDate = engine::DateTime::Now().AddYears(-6).AddDays(-30);
    auto expected = PersistedResponses::GetDifficultyOfGames(7, model).value().GamesDifficulty;
    ASSERT_EQ(std::exchange(expected.at("maze"), "easy"), "hard");
    PersistedResponses::SaveDifficultyOfGame(7, "maze", "easy", model);
    EXPECT_EQ(PersistedResponses::GetDifficultyOfGames(7, model)->GamesDifficulty, expected);
}
