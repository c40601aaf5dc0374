#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "games/music/GameLoop.h"
#include "games/music/Games.h"
#include "games/music/Hole.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace music;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct MusicVisit : shared::GameTest {
    MusicVisit() : GameTest(Games().front()) {
        host->Start();
        game.Play(0.1f);
    }

    std::vector<LevelConfig>& Levels() { return game.Find<GameLoop>()->levels; }
    long Count(HoleState state) { return std::ranges::count(game.FindAll<Hole>(), state, &Hole::State); }
    Ref<Hole> Peeking(bool panther) {
        for (const auto& hole : game.FindAll<Hole>())
            if (hole->State() == HoleState::Shown && hole->IsPanther() == panther) return hole;
        return {};
    }
    // None once the game has left.
    Ref<Hole> TapNext(bool panther = false) {
        EXPECT_TRUE(game.PlayUntil([&] { return Peeking(panther) || Left(); }));
        const Ref<Hole> hole = Peeking(panther);
        if (hole) game.Tap(*hole->object);
        return hole;
    }
    void WinTheFirstLevel() {
        TapNext();
        TapNext();
        ASSERT_TRUE(game.PlayUntil([&] { return host->Events().back() == "Achieved 300"; }));
    }
};

}

TEST_F(MusicVisit, FromTheFirstMonsterToTheVictoryAndOnceMore) {
    std::set<std::string> sung;
    while (const Ref<Hole> hole = TapNext()) {
        sung.insert(hole->audioSource->clip.Name());
        EXPECT_NEAR(hole->audioSource->clip.Length(), 12, 1e-3f);
    }
    EXPECT_EQ(sung.size(), 12u);
    EXPECT_EQ(TimesPlayed("catch"), 2 + 3 + 4 + 5 + 6);
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 200", "Achieved 300", "Achieved 400", "GameEnd", "Victory"));
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_with_catalog_btn"));
    EXPECT_EQ(host->Count("lc.w.js_ready") + host->Count("game.bi.game_started"), 0);
    EXPECT_EQ(host->properties["LevelsCompleted"], 4);
    EXPECT_EQ(host->properties["FirstMonsterTap"], true);

    host->bridge->CONTINUE_GAME(R"({ "type": "restart" })");
    EXPECT_TRUE(game.PlayUntil([&] { return bool(Peeking(false)); }));
    EXPECT_EQ(game.FindAll<GameLoop>().size(), 1u);
    EXPECT_EQ(host->properties["Level"].AsInteger(), 6);
    EXPECT_EQ(host->properties["FirstLevelComplete"], false);
    PressBack();
    EXPECT_EQ(host->Events().back(), "Exit");
    EXPECT_EQ(host->WaysOut().back(), "game.bi.show_recommend_without_catalog_btn");
}

TEST_F(MusicVisit, MonstersSingInTimeAlsoAcrossAPauseAndTheSongsEnd) {
    const auto hand = game.Find<shared::Hand>();
    EXPECT_TRUE(game.PlayUntil([&] { return hand->Shown(); }, 5));
    const Ref<Hole> first = TapNext();
    game.Tap(*first->object); // a double tap catches once
    EXPECT_FALSE(hand->Shown());
    EXPECT_EQ(TimesPlayed("catch"), 1);

    host->SetPaused(true);
    game.Play(13);
    EXPECT_TRUE(first->audioSource->mute);
    EXPECT_EQ(Count(HoleState::Hidden), 5); // no step was taken
    host->SetPaused(false);
    const Ref<Hole> second = TapNext();
    game.Play(0.5f);
    EXPECT_FALSE(first->audioSource->mute);
    EXPECT_NEAR(first->audioSource->Time(), second->audioSource->Time(), 0.002f);
    EXPECT_NEAR(first->audioSource->Time(), At("Game").Get<AudioSource>().Time(), 0.002f);
}

TEST_F(MusicVisit, TheParentsChoicesHoldThoughNoHandshakeIsMade) {
    ComeAgain();
    host->record.Merge(*Json::Parse(R"({ "language": "rus", "soundSettings": { "MusicLevel": 0 } })"));
    host->Start();
    game.Play(0.1f);
    EXPECT_EQ(shared::Visit::Of(*host->scope).Language(), "ru");
    EXPECT_EQ(game.Get<Mixer>().Decibels(At("Game").Get<AudioSource>().group), Mixer::silence);
    EXPECT_THAT(game.Get<Mixer>().Sounding(), testing::Contains("start"));
}

TEST_F(MusicVisit, TheHandNeverPointsAtAnEmptyHole) {
    const auto hand = game.Find<shared::Hand>();
    const auto pointsInVain = [&] {
        const Vector finger = hand->object->At("Pointer")->WorldPosition();
        return hand->Shown() && std::ranges::any_of(game.FindAll<Hole>(), [&](const Ref<Hole>& hole) {
                   return hole->State() == HoleState::Hidden && Distance(hole->object->WorldPosition(), finger) < 2;
               });
    };
    EXPECT_FALSE(game.PlayUntil(pointsInVain, 30));
}

TEST_F(MusicVisit, ThePantherScaresAllAwayAndStaysAwayFromTheLastOne) {
    Levels()[1] = Levels().back();
    Levels()[1].pantherChance = 0.5f;
    WinTheFirstLevel();
    for (int i = 0; i < 3; ++i) TapNext();
    game.Play(1);
    ASSERT_EQ(Count(HoleState::Catched), 3);
    TapNext(true);
    game.Play(1.9f);
    EXPECT_EQ(Count(HoleState::Hidden), 6);
    for (const auto& hole : game.FindAll<Hole>()) EXPECT_FALSE(hole->audioSource->IsPlaying());

    for (int i = 0; i < 5; ++i) TapNext();
    EXPECT_EQ(TimesPlayed("scared_1") + TimesPlayed("scared_2"), 1);
    game.Play(5);
    EXPECT_FALSE(game.PlayUntil([&] { return bool(Peeking(true)); }, 40));
}

TEST_F(MusicVisit, WhoLooksAwayAtTheEndStillHearsTheVictory) {
    Levels().resize(1);
    TapNext();
    TapNext();
    ASSERT_TRUE(game.PlayUntil([&] { return host->Events().back() == "Victory"; }, 20));
    host->SetPaused(true);
    game.Play(10);
    EXPECT_THAT(host->WaysOut(), IsEmpty());
    host->SetPaused(false);
    game.Play(5);
    EXPECT_EQ(host->WaysOut().size(), 1u);
}

TEST_F(MusicVisit, ALevelWithoutOpenHolesPassesAndNoVictoryComesAfterBack) {
    Levels().resize(3);
    Levels()[1].tracks = Levels()[2].tracks = {};
    WinTheFirstLevel();
    ASSERT_TRUE(game.PlayUntil([&] { return host->Events().back() == "Victory"; }, 20));
    PressBack();
    game.Play(10);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}
