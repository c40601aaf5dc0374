#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/sound/Mixer.h"
#include "games/island/Analytics.h"
#include "games/island/Building.h"
#include "games/island/BuildingPoint.h"
#include "games/island/Games.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace island;
using testing::ElementsAre;

namespace {

struct IslandVisit : shared::GameTest {
    IslandVisit() : GameTest(Games().front()) { DateTime::SetNow(now); }
    ~IslandVisit() override { DateTime::SetNow({}); }

    void Start() {
        host->Start();
        game.Play(1);
    }
    void ComeBack(double daysLater) {
        DateTime::SetNow(now = now.AddDays(daysLater));
        ComeAgain();
        Start();
    }
    void OpenWindows() {
        game.Tap(At("Marker"));
        game.Play(1);
    }
    void Choose(const std::string& side) {
        OpenWindows();
        game.Tap(At("Choice/" + side + "/Sheet"));
    }
    bool MayBuild() { return At("Marker/Active").Active(); }
    std::string Standing(const std::string& point) {
        return Replace(At("Points/" + point).FindBelow<Building>()->object->name, "(Clone)", "");
    }
    std::string LastParameters() { return host->messages.back()["parameters"].AsText(); }

    DateTime now = *DateTime::From(2030, 5, 1, 23, 59, 0, DateTime::Zone::Local);
};

}

TEST(IslandRules, ARestyleAlwaysDiffersEvenWhereThereIsNoOtherStage) {
    EXPECT_EQ(Restyled({1, 1}, 3, AfterSequenceType::Random).stage, 2);
    EXPECT_EQ(Restyled({0, 1}, 3, AfterSequenceType::Variant), (Style{1, 2}));
    EXPECT_EQ(Restyled({2, 2}, 3, AfterSequenceType::Variant), (Style{2, 1}));
    EXPECT_EQ(Restyled({1, 1}, 2, AfterSequenceType::Random), (Style{1, 2}));
}

TEST_F(IslandVisit, TheFirstDayFromTheGreetingToTheWayHome) {
    Start();
    EXPECT_EQ(Standing("house"), "house-0-1");
    game.Play(10);
    OpenWindows();
    EXPECT_EQ(LastParameters(), R"({"Level":0,"GamePlayTime":0,"TotalGamePlayTime":0,"Status":"Active","Screen":"Game"})");
    game.Play(3);
    game.Tap(At("Choice/Right/Sheet"));
    game.Play(18);
    EXPECT_EQ(Standing("house"), "house-1-2");
    for (const char* line :
         {"island2_first_start", "island2_stage_open", "house-1-2", "island2_first_build_finish", "island2_finish_first_visit"})
        EXPECT_EQ(TimesPlayed(line), 1) << line;

    OpenWindows(); // the next point's marker, which sleeps
    EXPECT_EQ(LastParameters(),
              R"({"CheckPoint":600,"Level":1,"GamePlayTime":0,"TotalGamePlayTime":0,"Status":"Active","Screen":"Game"})");
    PressBack();
    EXPECT_THAT(host->Events(), ElementsAre("LevelTap", "Victory", "LevelTap"));
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_EQ(host->Count("game.bi.save_progress"), 1);
    EXPECT_EQ(host->Progress().Compact(),
              R"({"lastDate":null,"lastDateDays":741197,"choiceCount":1,"buildingsNames":["lighthouse","house","mill","tree",)"
              R"("cafe","fountain","playground","boat"],"buildingsInfo":["0-1","1-2","0-1","0-1","0-1","0-1","0-1","0-1"]})");
}

TEST_F(IslandVisit, WhoLooksAwayMissesNoLineOfTheFirstDay) {
    const auto hearAfterAPause = [&](const std::string& line) {
        ASSERT_TRUE(game.PlayUntil([&] { return TimesPlayed(line) == 1; }, 20)) << line;
        game.Get<Mixer>().SetDecibels(Mixer::master, Mixer::silence); // as the app does without the focus
        game.Play(15);
        game.Get<Mixer>().SetDecibels(Mixer::master, 0);
    };
    host->Start();
    hearAfterAPause("island2_first_start");
    hearAfterAPause("island2_stage_open");
    Choose("Right");
    hearAfterAPause("house-1-2");
    hearAfterAPause("island2_first_build_finish");
    hearAfterAPause("island2_finish_first_visit");
}

TEST_F(IslandVisit, TheShiningRuinOpensTheWindowsAndTheMascotBetweenThemOnlyAnswers) {
    Start();
    const auto open = [&] { return At("Choice/Closer").Active(); };
    game.Tap(At("Points/house"));
    game.Play(1);
    ASSERT_TRUE(open());
    game.Tap(OnScreen(At("Choice/Mascot").ToWorld({0, 2})));
    game.Play(1);
    EXPECT_TRUE(open());
    game.Tap(game.screenSize * Vector{0.5f, 0.97f});
    game.Tap(At("Points/house")); // a second tap beside the windows closes them no less
    EXPECT_FALSE(open());
}

TEST_F(IslandVisit, AChoiceCountsAtOnceAndTheNextComesAfterMidnight) {
    Start();
    Choose("Left");
    PressBack();
    ComeBack(0);
    EXPECT_EQ(Standing("house"), "house-1-1");
    EXPECT_FALSE(MayBuild());
    ComeBack(-3); // a clock that was set back
    EXPECT_FALSE(MayBuild());
    ComeBack(3.001);
    EXPECT_TRUE(MayBuild());
}

TEST_F(IslandVisit, EveryPointGrowsToItsLastStageAndThenTheOrderGoesRound) {
    Start();
    for (int day = 1; day <= 16; ++day, ComeBack(1)) Choose(day % 3 ? "Left" : "Right");
    for (const auto& point : game.FindAll<BuildingPoint>()) EXPECT_EQ(point->GetStyle().stage, 2) << point->object->name;
    const Json grown = host->Progress();
    for (int day = 1; day <= 8; ++day, ComeBack(1)) Choose("Left");
    EXPECT_EQ(host->Progress()["choiceCount"], 16);
    for (std::size_t i = 0; i < 8; ++i)
        EXPECT_NE(host->Progress()["buildingsInfo"].Items()[i], grown["buildingsInfo"].Items()[i]);
}

TEST_F(IslandVisit, EveryBuildingExistsAndHasItsLinesInBothLanguages) {
    Start();
    for (const auto& point : game.FindAll<BuildingPoint>())
        for (const Style style : {Style{1, 1}, {1, 2}, {2, 1}, {2, 2}}) {
            const Building& building = *point->TemplateOf(style).original;
            for (const std::string& line : {building.sPhrase, building.lPhrase})
                for (const std::string folder : {"voice/ru/", "voice/en/"})
                    EXPECT_TRUE(host->scope->resources.Find(folder + line, {".ogg"})) << folder << line;
        }
}

TEST_F(IslandVisit, ARecordOfOtherPointsKeepsWhatItCanAndStillLetsTheChildBuild) {
    host->SetProgress(R"({ "choiceCount": 1, "buildingsNames": ["gone", "boat", "mill", "cafe", "tree", "house"],
                           "buildingsInfo": ["0-0", "2-1", "two", "9-9", "0-0"] })");
    Start();
    EXPECT_EQ(Standing("boat"), "boat-2-1");
    for (const std::string point : {"lighthouse", "mill", "cafe", "tree", "house"}) EXPECT_EQ(Standing(point), point + "-0-1");
    Choose("Left");
    EXPECT_THAT(host->Progress()["buildingsInfo"].Items(), ElementsAre("0-1", "0-1", "0-1", "0-1", "0-1", "1-1", "0-1", "2-1"));
}

TEST_F(IslandVisit, ClosedWindowsBuildNothing) {
    Start();
    OpenWindows();
    const Vector window = game.ScreenPointOf(At("Choice/Left/Sheet"));
    game.Tap(game.screenSize * Vector{0.5f, 0.97f});
    game.Tap(window); // still on its way down
    game.Play(9);
    EXPECT_THAT(game.Get<Mixer>().Played().back().clip, testing::StartsWith("can_build_"));
    EXPECT_THAT(host->Events(), ElementsAre("LevelTap", "GameEnd", "GameMetaScreenStart"));
    EXPECT_TRUE(host->Progress().IsNull());
    Choose("Left");
    EXPECT_EQ(host->Progress()["choiceCount"], 1);
}

TEST_F(IslandVisit, WindowsThatWereClosedOpenAgainWhereverTheHammerShines) {
    for (int day = 0; day < 24; ++day) {
        SCOPED_TRACE(day);
        host->SetProgress(Format(R"({{ "choiceCount": {0} }})", day));
        Start();
        OpenWindows();
        game.Tap(game.screenSize * Vector{0.5f, 0.03f});
        game.Play(1);
        game.Tap(OnScreen(At("Marker").ToWorld({0, -0.5f})));
        game.Play(1);
        game.Tap(At("Choice/Left/Sheet"));
        EXPECT_EQ(host->Count("game.bi.save_progress"), 1);
        ComeAgain();
    }
}

TEST_F(IslandVisit, WhoTapsOnTheHammerSpendsNoChoiceAndWhoThenWaitsIsHeardAtOnce) {
    for (int day = 0; day < 16; ++day) { // windows, mascot and closer lie over the hammer by turns
        SCOPED_TRACE(day);
        host->SetProgress(Format(R"({{ "choiceCount": {0} }})", day));
        Start();
        const Vector hammer = game.ScreenPointOf(At("Marker"));
        for (int tap = 0; tap < 4; ++tap) {
            game.Tap(hammer);
            game.Play(day < 8 ? 0.3f : 0.85f);
        }
        EXPECT_TRUE(At("Choice/Closer").Active());
        EXPECT_EQ(host->Count("game.bi.save_progress"), 0);
        game.Play(1);
        game.Tap(At("Choice/Right/Sheet"));
        EXPECT_EQ(host->Count("game.bi.save_progress"), 1);
        ComeAgain();
    }
}

TEST_F(IslandVisit, WhoClosedTheWindowsAlsoHearsTheFirstDaysEnd) {
    Start();
    game.Play(10);
    OpenWindows();
    game.Tap(game.screenSize * Vector{0.5f, 0.03f});
    game.Play(1);
    Choose("Left");
    game.Play(25);
    for (const char* line : {"island2_first_build_finish", "island2_finish_first_visit"}) EXPECT_EQ(TimesPlayed(line), 1) << line;
    EXPECT_THAT(game.Get<Mixer>().Played().back().clip, testing::StartsWith("cant_build_"));
}

TEST_F(IslandVisit, OnlyRoundsAreTimed) {
    Analytics& analytics = Analytics::Current();
    Start();
    for (const int total : {2, 4}) {
        analytics.StartGame(1);
        game.Play(2.2f);
        analytics.Victory();
        game.Play(3);
        analytics.MetaEnter();
        EXPECT_EQ(host->properties["GamePlayTime"], 2);
        EXPECT_EQ(host->properties["TotalGamePlayTime"], total);
    }
    analytics.Clear();
    OpenWindows();
    EXPECT_EQ(host->properties["TotalGamePlayTime"], 0);
}

TEST_F(IslandVisit, ADoubleTapLeavesTheWindowsOpenAndAChildWhoWaitsIsAskedToChoose) {
    host->SetProgress(R"({ "choiceCount": 1 })");
    Start();
    const Vector marker = game.ScreenPointOf(At("Marker"));
    game.Tap(marker);
    game.Play(0.3f);
    game.Tap(marker);
    game.Play(9);
    EXPECT_THAT(host->Events(), ElementsAre("LevelTap"));
    EXPECT_THAT(game.Get<Mixer>().Played().back().clip, testing::StartsWith("choose_"));
}

TEST_F(IslandVisit, ABuildingRepliesByThePatternAndAnIdleChildIsPrompted) {
    host->SetProgress(R"({ "choiceCount": 1, "buildingsNames": ["house"], "buildingsInfo": ["2-1"] })");
    Start();
    const auto heard = [&](float after) {
        game.Play(after);
        game.Get<Mixer>().ForgetPlayed();
        game.Tap(At("Points/house"));
        return TrimEnd(game.Get<Mixer>().Played().back().clip, "123");
    };
    EXPECT_EQ(heard(4), "house-2-");
    EXPECT_EQ(heard(0.1f), "gravik"); // in the middle of a line; the pattern waits
    EXPECT_EQ(heard(5), "house");
    EXPECT_EQ(heard(6), "gravik");
    EXPECT_EQ(heard(4), "house-2-");
    game.Play(8.1f);
    EXPECT_EQ(TrimEnd(game.Get<Mixer>().Played().back().clip, "123"), "can_build_");
}

TEST_F(IslandVisit, ADeveloperSkipsADayOrStartsOver) {
    host->record.Set("dev", true);
    Start();
    Choose("Left");
    game.Tap(At("Developer/NextDay"));
    game.Play(6);
    EXPECT_EQ(Standing("house"), "house-1-1");
    EXPECT_TRUE(MayBuild());
    game.Tap(At("Developer/Reset"));
    EXPECT_EQ(Standing("house"), "house-0-1");
    EXPECT_EQ(host->Progress().Compact(),
              R"({"lastDate":null,"lastDateDays":741196,"choiceCount":0,"buildingsNames":null,"buildingsInfo":null})");
}
