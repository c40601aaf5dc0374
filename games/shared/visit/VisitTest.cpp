#include "games/shared/visit/Visit.h"
#include "engine/sound/Mixer.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/TestSwitches.h"

using namespace engine;
using namespace shared;
using testing::ElementsAre;

namespace {

struct Visits : GameTest {
    Visits() : GameTest({"probe", {"games/shared/test-resources", "games/shared/resources"}, "Root", "mock_dto"}) {}
    Visit& visit() { return Visit::Of(*host->scope); }
};

Task<> FailInAMoment(Owner&) {
    co_await NextFrame();
    throw std::runtime_error("no such level");
}

}

TEST_F(Visits, BeginWithTheHostsRecordAndItsLevels) {
    host->holdsAnswers = true;
    host->record.Merge(*Json::Parse(R"({ "language": "Rus", "soundSettings": { "MusicLevel": 0, "FXLevel": 0.5 },
                                         "webgame": { "gameParams": { "gameMapLevel": 2 } } })"));
    host->Start();
    const Task<> begun = visit().Begin();
    game.Play(1);
    EXPECT_FALSE(begun.Done());
    host->Answer();
    EXPECT_TRUE(begun.Succeeded());
    EXPECT_EQ(visit().Language(), "ru");
    EXPECT_EQ(visit().MapLevel(), 2);
    EXPECT_EQ(game.Get<Mixer>().Gain(Sounds::GroupOf(Channel::Music)), 0);
    EXPECT_NEAR(game.Get<Mixer>().Gain(Sounds::GroupOf(Channel::FX)), 0.5f, 1e-4f);
}

TEST_F(Visits, APauseHoldsThisGameOnlyAndGivesItsOwnSpeedBack) {
    host->Start();
    visit().Begin();
    host->scope->GetClock().scale = 2;
    Sounds::Of(visit()).Play("cheer");
    host->SetPaused(true);
    host->SetPaused(true);
    game.Frame();
    EXPECT_EQ(host->scope->GetClock().scale, 0);
    EXPECT_EQ(game.App().GetClock().scale, 1);
    EXPECT_TRUE(common::TouchLock::Of(visit()).Locked());
    EXPECT_THAT(game.Get<Mixer>().Sounding(), ElementsAre());
    host->SetPaused(false);
    game.Frame();
    EXPECT_EQ(host->scope->GetClock().scale, 2);
    EXPECT_FALSE(common::TouchLock::Of(visit()).Locked());
    EXPECT_THAT(game.Get<Mixer>().Sounding(), ElementsAre("cheer"));
}

TEST_F(Visits, BackPassesEveryLockAndTheFirstWayOutHolds) {
    host->Start();
    visit().Begin();
    visit().TakeBackButton();
    PressBack(); // nobody waits, and it is not kept for later
    const Cancellation back = visit().NextBack();
    EXPECT_FALSE(back.Cancelled());
    const auto lock = common::TouchLock::Of(visit()).Take();
    game.Play(1);
    PressBack();
    EXPECT_TRUE(back.Cancelled());
    const Cancellation fromTheMap = visit().NextBack();
    for (const float gap : {0.3f, 0.9f, 0.9f}) {
        game.Play(gap);
        PressBack();
    }
    EXPECT_FALSE(fromTheMap.Cancelled()) << "it was still meant for the level";
    game.Play(0.95f);
    PressBack();
    EXPECT_TRUE(fromTheMap.Cancelled()) << "who presses on for three seconds means it";

    visit().LeaveToMap(true);
    visit().Leave();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
}

TEST_F(Visits, BackHearsASmallFingerThatLandsBesideIt) {
    host->Start();
    visit().Begin();
    visit().TakeBackButton();
    for (const Vector beside : {Vector{-54, 54}, {54, 54}, {54, -62}, {-54, -62}}) {
        game.Play(1);
        const Cancellation back = visit().NextBack();
        game.Tap(Back()->WorldPosition() + beside);
        EXPECT_TRUE(back.Cancelled());
    }
}

TEST_F(Visits, ARootThatFailsGivesTheChildBack) {
    host->Start();
    visit().Begin();
    visit().Follow(FailInAMoment(visit()));
    game.Play(1);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
    EXPECT_THAT(game.TakeFaults(), ElementsAre(testing::HasSubstr("no such level")));
}

TEST_F(Visits, TheTestSwitchesNeedNoAnswerOfTheHost) {
    host->holdsAnswers = true;
    host->Start();
    const TestSwitches switches{.UseMockInitializeProtocol = true, .IsLocalProgress = true};
    EXPECT_TRUE(switches.Begin(visit()).Succeeded());
    EXPECT_EQ(visit().Record().childName, "Sasha");
    auto& progress = visit().Link<kit::GameProgress<std::vector<int>>>(switches.ProgressClient());
    progress.Data = {7};
    progress.Save();
    progress.ResetData();
    game.Await(visit().LoadLate(progress));
    EXPECT_THAT(progress.Data, ElementsAre(7));
    EXPECT_TRUE(host->Progress().IsNull());
}
