/*
 * Checks how the difficulties of games are stored for a child on top of the built-in ones, which
 * the tests read first as their yardstick. Each test has its own data folder.
 */
#include "app/backend/PersistedResponses.h"
#include "app/data/testing/TestDataFolder.h"
#include <gtest/gtest.h>

using namespace app;

TEST(PersistedResponses, DifficultiesStartFromTheBuiltInGames) {
    const TestDataFolder data;
    GlobalModel model;
    model.User.Personal.BirthDate = engine::DateTime::Now().AddYears(-4).AddDays(-30);
    const auto builtIn = PersistedResponses::GetDifficultyOfGames(7, model).value().GamesDifficulty;
    ASSERT_GT(builtIn.size(), 1u);

    // The model's user is not set to 7 here, yet saving a single game counts: this call has stored
    // a set for 7 already. Child 8, who has none, must still get the built-in one.
    PersistedResponses::UpdateAllGamesDifficulty(7, "hard", model);
    PersistedResponses::SaveDifficultyOfGame(7, builtIn.begin()->first, "easy", model);
    auto expected = builtIn;
    for (auto& [game, difficulty] : expected) difficulty = game == builtIn.begin()->first ? "easy" : "hard";
    EXPECT_EQ(PersistedResponses::GetDifficultyOfGames(7, model)->GamesDifficulty, expected);
    EXPECT_EQ(PersistedResponses::GetDifficultyOfGames(8, model)->GamesDifficulty, builtIn);
}

TEST(PersistedResponses, TheFirstChangedDifficultyIsKeptAndSparesTheOtherGames) {
    const TestDataFolder data;
    GlobalModel model;
    model.User.Personal.BirthDate = engine::DateTime::Now().AddYears(-6).AddDays(-30);
    auto expected = PersistedResponses::GetDifficultyOfGames(7, model).value().GamesDifficulty;
    PersistedResponses::SaveDifficultyOfGame(7, "maze", "easy", model); // somebody else's age would stay with the child
    EXPECT_EQ(PersistedResponses::GetDifficultyOfGames(7, model)->GamesDifficulty, expected);
    model.User.Auth.Puid = 7;
    // Checks that the built-in value was "hard" and sets the expected one to "easy" in one step.
    // Had it been "easy" already, the test would prove nothing.
    ASSERT_EQ(std::exchange(expected.at("maze"), "easy"), "hard");
    PersistedResponses::SaveDifficultyOfGame(7, "maze", "easy", model);
    EXPECT_EQ(PersistedResponses::GetDifficultyOfGames(7, model)->GamesDifficulty, expected);
}
