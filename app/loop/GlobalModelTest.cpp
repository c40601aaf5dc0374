/*
 * Checks the global model on its own, without a loop: what a restart clears and what it keeps, and
 * that a difficulty changes only for a game already in the map.
 */
#include "app/loop/GlobalModel.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;

TEST(GlobalModel, ARestartForgetsTheUserButNotTheDifficultiesOrTheTokenDrops) {
    GlobalModel model;
    EXPECT_EQ(model.Language(), Language::Rus);
    model.SetLanguage(Language::Eng);
    model.User.Auth.Puid = 7;
    model.CurrentVentrel = {true, 5, "secret"};
    model.DifficultyOfGames.emplace()["maze"] = "easy";
    model.DefaultDifficultyOfGames.emplace();
    // A copy that stays with the test. It must notice when the one handed out by ResetForRestart
    // is cancelled, as copies share their state.
    const Cancellation loading = model.LoadingCts.emplace();
    for (int drop = 0; drop < 3; drop++) EXPECT_TRUE(model.TakeTokenDrop());

    model.ResetForRestart()->Cancel();

    EXPECT_TRUE(loading.Cancelled());
    // The model already holds a new cancellation, untouched by the cancelling of the old one.
    EXPECT_FALSE(model.LoadingCts->Cancelled());
    EXPECT_EQ(model.User.Auth.Puid, 0);
    EXPECT_EQ(model.CurrentVentrel, (AMCurrentVentrel{false, -1, std::nullopt}));
    EXPECT_FALSE(model.DefaultDifficultyOfGames);
    EXPECT_TRUE(model.DifficultyOfGames);
    EXPECT_EQ(model.Language(), Language::Eng);
    // The three drops were used up before the restart, and it gave none back.
    EXPECT_FALSE(model.TakeTokenDrop());
}

TEST(GlobalModel, OnlyAKnownGameChangesItsDifficulty) {
    const common::LogRecorder log;
    GlobalModel model;
    model.UpdateGameDifficulty("maze", "hard");
    EXPECT_EQ(log.Count("DifficultyOfGames is null"), 1);

    model.DifficultyOfGames.emplace()["maze"] = "easy";
    model.UpdateGameDifficulty("maze", "hard");
    model.UpdateGameDifficulty("dig", "hard");
    // "dig" was logged but not added to the map.
    EXPECT_THAT(*model.DifficultyOfGames, testing::ElementsAre(testing::Pair("maze", "hard")));
    EXPECT_EQ(log.Count("not contains item with key dig"), 1);
}
