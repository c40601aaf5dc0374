#include "engine/canvas/Slider.h"
#include "engine/scene/Settings.h"
#include "games/animalpuzzle/Games.h"
#include "games/animalpuzzle/PortraitRow.h"
#include "games/animalpuzzle/Reels.h"
#include "games/animalpuzzle/TwistZone.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace animalpuzzle;
using testing::ElementsAre;

namespace {

struct PuzzleVisit : shared::GameTest {
    PuzzleVisit() : GameTest(Games().front()) {}

    void Start(const std::string& record = "{}") {
        host->record.Merge(*Json::Parse(record));
        host->Start();
        game.Play(0.1f);
    }
    std::vector<Ref<TwistZone>> Reels() { return game.FindAll<TwistZone>(); }
    int Locked() { return game.Find<PortraitRow>()->lockedPortraitsAmount(); }
    Vector MiddleOf(int reel) { return game.ScreenPointOf(*Reels().at(reel)->object); }
    // Taps each reel until it shows what the first does.
    void Solve() {
        ASSERT_TRUE(game.PlayUntil([&] { return !Reels().empty(); }));
        const auto reels = Reels();
        for (const auto& reel : reels)
            for (int taps = 0; reel && reel->Current().skin != reels.front()->Current().skin; ++taps) {
                ASSERT_LT(taps, 10);
                game.Tap(*reel->object);
                game.Play(1.1f);
            }
        ASSERT_FALSE(reels.front());
    }
};

const std::string fromTheMap = R"({ "webgame": { "gameParams": { "gameMapLevel": 1 } } })";

}

TEST(Reels, SnapAtMostOnePictureAndTheSoonerTheFartherTheyWent) {
    const std::tuple<float, int, float> cases[] = {{0.3f, 0, 1},    {scrollOfATap, 1, 1}, {-0.3f, 0, 1},
                                                   {0.9f, 1, 0.8f}, {-1.6f, -1, 0.2f},    {5, 1, 0.2f}};
    for (const auto& [scroll, step, duration] : cases) {
        EXPECT_EQ(SnapFrom(scroll).step, step) << scroll;
        EXPECT_NEAR(SnapFrom(scroll).duration, duration, 1e-5f) << scroll;
    }
}

TEST_F(PuzzleVisit, EveryDifficultyIsPlayedToItsLastPortrait) {
    const std::pair<std::string, std::vector<std::size_t>> cases[] = {
        {"Age_0_3", {2, 2, 2, 3, 3}}, {"Age_4_5", {2, 3, 3, 4, 4}}, {"Age_5_6", {3, 3, 4, 4, 4}}};
    for (const auto& [age, reelsByLevel] : cases) {
        Start(R"({ "childAge": ")" + age + "\" }");
        std::vector<std::size_t> seen;
        while (game.PlayUntil([&] { return Left() || !Reels().empty(); }) && !Left()) {
            seen.push_back(Reels().size());
            ASSERT_NO_FATAL_FAILURE(Solve());
        }
        EXPECT_EQ(seen, reelsByLevel) << age;
        EXPECT_EQ(Locked(), 0);
        EXPECT_THAT(host->Events(), ElementsAre("GameStart", "GameEnd"));
        EXPECT_EQ(host->properties["LaunchedFrom"], "catalog");
        EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
        ComeAgain();
    }
}

TEST_F(PuzzleVisit, EveryAnimalHasItsNameInBothLanguages) {
    const Levels levels = LoadRecord<Levels>(*host->scope, "Levels").value();
    for (const auto& [skin, animal] : levels.animals)
        for (const std::string folder : {"voice/ru/animals/", "voice/en/animals/"})
            EXPECT_TRUE(host->scope->resources.Find(folder + skin, {".ogg"})) << folder << skin;
}

TEST_F(PuzzleVisit, TheMapHearsOfSuccessFromTheLastMatchOn) {
    for (const int matches : {4, 5}) {
        Start(fromTheMap);
        for (int i = 0; i < matches; ++i) Solve();
        PressBack();
        EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
        EXPECT_EQ(host->messages.back()["success"], matches == 5 ? "true" : "false");
        ComeAgain();
    }
}

TEST_F(PuzzleVisit, DraggingOneReelSettlesTheOtherAndSoCanMakeTheMatch) {
    Start(fromTheMap); // two reels of two animals
    game.Play(2);
    EXPECT_TRUE(game.Find<shared::Hand>()->Shown());
    game.Tap(MiddleOf(0));
    const Vector other = MiddleOf(1);
    game.Press(other);
    game.Move(other + Vector{0, 20});
    EXPECT_TRUE(Reels().empty());
    game.Move(other + Vector{0, 200});
    game.Release();
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());

    game.Play(6);
    EXPECT_EQ(Locked(), 4);
    const std::string before = Reels().at(1)->Current().skin;
    game.Drag(MiddleOf(1), MiddleOf(1) + Vector{0, 200}); // the hand that was lost with its reel holds nothing
    game.Play(1.1f);
    EXPECT_TRUE(Reels().empty() || Reels().at(1)->Current().skin != before);
}

TEST_F(PuzzleVisit, OnlyTheFirstOfTwoFingersTurnsAReelAndAShortSlowDragTurnsNone) {
    Start(R"({ "childAge": "Age_5_6" })");
    const auto turned = [&, before = std::vector{Reels()[0]->Current().skin, Reels()[1]->Current().skin}] {
        game.Play(1.1f);
        return std::pair(Reels()[0]->Current().skin != before[0], Reels()[1]->Current().skin != before[1]);
    };
    const Vector first = MiddleOf(0), second = MiddleOf(1), far{0, -250};
    game.Drag(first, first + Vector{0, 60}, 0.5f);
    EXPECT_EQ(turned(), std::pair(false, false));
    game.Press(first, 0);
    game.Press(second, 1);
    game.Move(second + far, 1);
    game.Move(first + far, 0);
    game.Release(1);
    game.Release(0);
    EXPECT_EQ(turned(), std::pair(true, false));
}

TEST_F(PuzzleVisit, EachTapTurnsAReelAndOnlyAHammeredOrScrubbedOneLiesInMist) {
    Start(R"({ "childAge": "Age_5_6" })");
    const Ref<Opacity> mist = Reels()[0]->object->At("Mist")->Get<Opacity>();
    const auto tap = [&] {
        const std::string before = Reels()[0]->Current().skin;
        game.Tap(MiddleOf(0));
        Reels()[0]->completeAllTweens();
        EXPECT_NE(Reels()[0]->Current().skin, before);
    };
    for (int taps = 0; taps < 6; ++taps) {
        game.Tap(MiddleOf(0));
        for (int frame = 0; frame < 24; ++frame, game.Frame()) ASSERT_EQ(mist->alpha, 0) << "at an ordinary pace";
    }
    for (int taps = 0; taps < 5; ++taps) {
        tap();
        game.Play(0.1f);
    }
    EXPECT_EQ(mist->alpha, 1);
    game.Play(1);
    EXPECT_EQ(mist->alpha, 0);

    game.Press(MiddleOf(0));
    for (int strokes = 0; strokes < 10; ++strokes) {
        game.Move(MiddleOf(0) + Vector{0, strokes % 2 ? 60.f : -60.f});
        game.Play(0.1f);
    }
    EXPECT_EQ(mist->alpha, 1);
    game.Release();
    game.Play(1);
    EXPECT_EQ(mist->alpha, 0);
}

TEST_F(PuzzleVisit, ADeveloperMayAskForASinglePortraitInTheMiddleOfAMatch) {
    Start(R"({ "dev": true })");
    Solve();
    game.Play(2);
    game.Tap(At("Root/Tuning/Open"));
    game.Find<Slider>()->SetValue(1);
    game.Tap(At("Root/Tuning/Values/Apply"));
    game.Play(6);
    EXPECT_EQ(Locked(), 1);
    Solve();
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 5));
}
