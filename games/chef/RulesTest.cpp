#include "games/chef/level/Rules.h"
#include "engine/storage/JsonRecord.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace chef;

TEST(ChefProgress, KeepsItsFormAndIsReadWithDefaults) {
    const std::string whole = R"({"gameVersion":1,"lastPlayedLevelIdx":-1,"metaTutorialPlayed":true,"levelTutorialPlayed":false,)"
                              R"("wafflesCompleted":1,"burgersCompleted":2,"cakeCompleted":3,"wafflesTap":4,"burgersTap":5,)"
                              R"("cakesTap":6,"metaScreenIterations":7,"levels":[{"idx":1,"plays":2}]})";
    GameProgress progress = *FromJsonText<GameProgress>(whole);
    EXPECT_EQ(ToJsonText(progress), whole);
    EXPECT_EQ(progress.Of(DishKind::Cake).completed, 3);
    EXPECT_EQ(progress.Of(DishKind::Waffle).taps, 4);
    EXPECT_EQ(ToJsonText(*FromJsonText<GameProgress>(R"({"levels":null,"other":1})")), ToJsonText(GameProgress{}));

    const std::pair<const char*, bool> cases[] = {{R"({"cakeCompleted":1})", false},
                                                  {R"({"cakeCompleted":1,"burgersCompleted":1})", true},
                                                  {R"({"wafflesCompleted":1})", true}};
    for (const auto& [text, all] : cases) EXPECT_EQ(FromJsonText<GameProgress>(text)->AllLevelsCompleted(), all) << text;
}

TEST(Catching, HasItsBorders) {
    const std::pair<Vector, Fall> cases[] = {{{0, 0.71f}, Fall::High},     {{0, 0.7f}, Fall::Caught}, {{-1.49f, 0}, Fall::Caught},
                                             {{1.5f, 0}, Fall::Near},      {{2, -0.69f}, Fall::Near}, {{2, -0.7f}, Fall::Missed},
                                             {{1.4f, -0.9f}, Fall::Caught}};
    for (const auto& [from, fall] : cases) EXPECT_EQ(JudgeFall(from), fall) << from.x << ", " << from.y;
}

TEST(Plates, TakeTheMarginsTooAndFoodAvoidsTheBurgers) {
    const Plates plates{-10, 20, 4}; // at -6, -2, 2, 6
    for (const auto& [x, plate] : {std::pair{-9.9f, 0}, {-4.1f, 0}, {-3.9f, 1}, {0.1f, 2}, {9.9f, 3}})
        EXPECT_EQ(plates.Under(x), plate);
    std::set<int> drawn;
    for (int i = 0; i < 50; ++i) drawn.insert(plates.AnyBut(2));
    EXPECT_THAT(drawn, testing::ElementsAre(0, 1, 3));
}

TEST(TopBunRhythm, BeginsAtTheThresholdAndCarriesOverToTheNextBurger) {
    TopBunRhythm rhythm;
    std::string spawns;
    for (const int stacked : {0, 2, 3, 3, 4, 0, 1, 3, 3})
        spawns += rhythm.NextIsTop(stacked, {.topBunThreshold = 3, .topBunFrequency = 2}) ? 'T' : '-';
    EXPECT_EQ(spawns, "--T-T---T");
}
