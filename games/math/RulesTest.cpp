/*
 * Checks the choice of levels and the saved progress as plain functions and data, without a scene.
 * Random draws are repeated and gathered in sets, so the test sees exactly which values can come
 * up.
 */
#include "games/math/Rules.h"
#include "engine/storage/JsonRecord.h"
#include "games/math/GameProgress.h"
#include <gmock/gmock.h>
#include <set>

using namespace engine;
using namespace math;
using testing::ElementsAre;

TEST(MathRules, OnlyLaterLevelsOfASingleVariantCanBeLost) {
    const Variant &main = variants[0], &numbers = variants[1];
    EXPECT_TRUE(IsLost(numbers, 3, 3, 0));
    EXPECT_TRUE(IsLost(numbers, 3, 0, 4));
    EXPECT_FALSE(IsLost(numbers, 3, 2, 3));
    EXPECT_FALSE(IsLost(numbers, 2, 9, 9));
    EXPECT_FALSE(IsLost(main, 9, 9, 9));
}

TEST(MathRules, LevelsBeyondTheLastAreDrawnAmongThoseThatExist) {
    std::set<int> repeated, few, forHub;
    // With three possible values, 200 draws leave practically no chance that one is missed.
    for (int i = 0; i < 200; ++i) {
        repeated.insert(LevelToPlay(12, 12, variants[2]));
        few.insert(LevelToPlay(2, 2, variants[2]));
        forHub.insert(LevelForHub(4, 3));
    }
    EXPECT_THAT(repeated, ElementsAre(8, 9, 10));
    EXPECT_THAT(few, ElementsAre(0, 1));
    EXPECT_THAT(forHub, ElementsAre(0, 1, 2));
    EXPECT_EQ(LevelForHub(0, 3), 0);
}

TEST(MathProgress, ALossLowersTheSavedLevelOnlyIfThatWasPlayed) {
    // With 12 levels, a saved level beyond the end falls to 11, the index of the last one, rather
    // than from 15 to 14. Level 0 stays 0.
    const struct {
        int saved, played, savedAfter, next;
    } cases[] = {{5, 5, 4, 4}, {0, 7, 0, 6}, {9, 4, 9, 3}, {15, 15, 11, 11}, {0, 0, 0, 0}};
    for (const auto& one : cases) {
        GameProgressData data;
        data.SetGames(4, 2);
        data.Current().levelProgress = one.saved;
        EXPECT_EQ(data.OnLevelCompletedIncorrectly(one.played, 12), one.next);
        EXPECT_EQ(data.Current().levelProgress, one.savedAfter);
    }
}

TEST(MathProgress, WhatAStoredRecordLacksIsFilledIn) {
    // The stored record has one game of four, a negative level and one flag of five.
    auto data =
        *FromJsonText<GameProgressData>(R"({"minigamesProgreses":[{"levelProgress":-1,"playedStageTutorialFlags":[true]}]})");
    data.SetGames(4, 3);
    // Game 3 is not in the record, so its tutorial is still to be given.
    EXPECT_TRUE(data.Current().TakeTutorial(Tutorial::Addition));
    data.SetGames(4, 0);
    EXPECT_EQ(data.Current().levelProgress, 0);
    // The flag that was stored is kept while the others are added.
    EXPECT_THAT(data.Current().playedStageTutorialFlags, ElementsAre(true, false, false, false, false));
}
