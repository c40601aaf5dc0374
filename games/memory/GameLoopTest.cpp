#include "engine/base/Strings.h"
#include "games/memory/GameLoop.h"
#include "games/memory/Games.h"
#include "games/memory/MatchCell.h"
#include "games/memory/Pairs.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace memory;
using testing::ElementsAre;

namespace {

const std::string wayOut = "game.bi.show_recommend_without_catalog_btn";

struct MemoryVisit : shared::GameTest {
    MemoryVisit() : GameTest(Games().front()) {}
    std::vector<Ref<MatchCell>> Cells() { return game.FindAll<MatchCell>(); }
    Ref<MatchCell> Closed(const std::function<bool(const MatchCell&)>& wanted = [](auto&) { return true; }) {
        for (const auto& cell : Cells())
            if (cell->CanBeTapped() && wanted(*cell)) return cell;
        return {};
    }
    bool WaitForTurn() {
        return game.PlayUntil([&] { return Closed() || Left(); }) && !Left();
    }
    void TapAPair() {
        const auto first = Closed();
        game.Tap(*first->object);
        game.Tap(*Closed([&](auto& cell) { return cell.isMatch(*first); })->object);
    }
    void StartWithCells(int amount) {
        host->Start();
        for (auto left = game.Find<GameSettings>()->levels.size(); std::ssize(Cells()) != amount; --left) {
            if (left == 0) throw std::runtime_error(Format("no level has {0} cells", amount));
            game.Find<GameLoop>()->forceNextLevel();
        }
        WaitForTurn();
    }
    static bool Covered(const MatchCell& cell) { return cell.object->At("Stone")->position == Vector{}; }
};

}

TEST_F(MemoryVisit, FromTheFirstPairToTheWayOut) {
    host->holdsAnswers = true;
    host->Start();
    game.Play(1);
    EXPECT_TRUE(Cells().empty());
    EXPECT_FALSE(shared::Visit::Of(*host->scope).BackButton());
    host->Answer();
    EXPECT_FALSE(At("Buttons/Tuning").Active());

    std::map<std::size_t, int> pairsByLevel;
    while (WaitForTurn()) {
        ASSERT_LE(++pairsByLevel[Cells().size()], 10);
        TapAPair();
    }
    EXPECT_EQ(pairsByLevel, (std::map<std::size_t, int>{{2, 1}, {4, 2}, {6, 3}, {8, 4}, {10, 5}, {12, 6}, {16, 8}, {20, 10}}));
    EXPECT_THAT(host->Events(),
                ElementsAre("GameStart", "Achieved 200", "Achieved 300", "Achieved 400", "Achieved 450", "GameEnd"));
    EXPECT_EQ(host->Ids().back(), wayOut);
    EXPECT_EQ(host->Count("game.bi.game_started"), 1);
    EXPECT_EQ(TimesPlayed("match"), 39);
    EXPECT_EQ(TimesPlayed("music"), 1);
}

TEST_F(MemoryVisit, AWrongPairClosesByItselfOrAtAThirdTap) {
    StartWithCells(6);
    const auto first = Closed();
    const auto second = Closed([&](auto& cell) { return !cell.isMatch(*first); });
    game.Tap(*first->object);
    game.Tap(*second->object);
    game.Play(1.5f);
    EXPECT_FALSE(Covered(*first) || Covered(*second));
    game.Play(1.5f);
    EXPECT_TRUE(Covered(*first) && Covered(*second));

    // Before the arms have come, before the animals shake, and while they do.
    for (const float pause : {0.1f, 0.4f, 1.f}) {
        game.Find<GameLoop>()->forceRestartLevel();
        WaitForTurn();
        const auto one = Closed(), other = Closed([&](auto& cell) { return !cell.isMatch(*one); });
        game.Tap(*one->object);
        game.Tap(*other->object);
        game.Play(pause);
        const auto last = Closed();
        game.Tap(*last->object);
        game.Play(4);
        EXPECT_TRUE(Covered(*one) && Covered(*other)) << pause;
        EXPECT_FALSE(Covered(*last)) << pause;
    }
}

TEST_F(MemoryVisit, CoversShakeWhileTheChildWaitsAndRestAtATap) {
    StartWithCells(4);
    const Object& cover = *Cells().back()->object->At("Stone");
    EXPECT_TRUE(game.PlayUntil([&] { return std::abs(cover.rotation) > 10; }, 8));
    game.Tap(*Cells().front()->object);
    game.Play(1);
    EXPECT_EQ(cover.rotation, 0);
}

TEST_F(MemoryVisit, BackInTheMiddleOfAMatchEndsEverything) {
    StartWithCells(2);
    TapAPair();
    game.Play(1.8f);
    PressBack();
    game.Play(10);
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 200", "Exit"));
    EXPECT_EQ(host->Count(wayOut), 1);
    EXPECT_TRUE(At("Level").Children().empty());
}

TEST_F(MemoryVisit, ADevelopersLevelChangeCancelsTheMatch) {
    host->record.Set("dev", true);
    StartWithCells(2);
    TapAPair();
    game.Play(1.8f);
    game.Tap(At("Buttons/Tuning/Previous"));
    game.Play(10);
    EXPECT_EQ(Cells().size(), 20u);

    game.screenSize = {600, 1000};
    game.Frame();
    for (const auto& cell : Cells()) EXPECT_TRUE((Box{{}, game.screenSize}.Contains(game.ScreenPointOf(*cell->object))));
}

TEST_F(MemoryVisit, PairsHoldTheFixedAnimalsAndRepeatOnlyIfTheyMust) {
    host->Start();
    GameSettings& settings = *game.Find<GameSettings>();
    const auto deal = [&](const LevelSettings& level) {
        std::map<std::string, int> counts;
        for (const AnimalData& animal : generateLevelAnimals(settings, level)) ++counts[animal.sprite.Name()];
        return counts;
    };
    EXPECT_EQ(deal({4, {"owl", "pig"}}), (std::map<std::string, int>{{"owl", 2}, {"pig", 2}}));
    EXPECT_EQ(deal({38, {"owl"}}).size(), 19u);
    settings.textures = {"cat"};
    EXPECT_EQ(deal({8}), (std::map<std::string, int>{{"cat", 8}}));
}
