#include "games/ordering/SyntaxManager.h"
#include "games/ordering/Games.h"
#include "games/ordering/SyntaxAudioView.h"
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace ordering;
using testing::ElementsAre;

namespace {

struct OrderingVisit : shared::GameTest {
    OrderingVisit() : GameTest(Games().front()) {}

    void Start(const std::string& params) {
        SetParams(params);
        host->Start();
        ASSERT_TRUE(game.PlayUntil([&] { return bool(sky = game.Find<Constellation>()); }));
        AwaitLooseStars();
    }
    // Its one level shows these numbers, and all of them fly out.
    void StartWithNumbers(int first) {
        host->config = *Json::Parse(R"({ "AccordanceNumberToSizes": [[1]], "Levels": [{ "LevelType": "Numbers",
            "FlowingConfig": { "FlowingType": "Complicated" }, "StarConfigs": [{ "Size": )" +
                                    std::to_string(first) + R"( },
            { "ObjectIdTerm1": 1, "Term2": 1 }, { "ObjectIdTerm1": 2, "Term2": 1 }] }] })");
        Start(R"({ "level": 1 })");
    }
    bool AwaitLooseStars() {
        EXPECT_TRUE(game.PlayUntil([&] { return Left() || sky->LooseStar(); }));
        game.Play(1.5f);
        return !Left();
    }
    // Moves it clear of the others first, or the finger might take one of those.
    void Drag(Star& star, Vector to) {
        game.PlayUntil([&] { return !shared::InputEventSystem::Of(*sky).IsLocked(); });
        if (!star.slot) star.object->position = {0, -5};
        game.Drag(OnScreen(*star.object), OnScreen(to), 0.1f);
    }
    void Put(int star, int slot) { Drag(*sky->stars[star], sky->slots[slot]->object->WorldPosition()); }
    void Solve() {
        for (int moves = 0; const Ref<Slot> slot = sky->FreeSlot(); ++moves) {
            ASSERT_LT(moves, 10);
            Drag(*sky->RightStarFor(*slot), slot->object->WorldPosition());
        }
    }
    bool HandShows() const { return bool(game.Find<shared::TutorialVisualDragging>()); }
    int Said(int phrase) const { return TimesPlayed("tutorial_syntax_tutorial_syntax_" + std::to_string(phrase)); }

    Ref<Constellation> sky;
};

}

TEST_F(OrderingVisit, TeachesThenStartsAtTheChildsAgeAndEndsWithMorning) {
    host->record.Set("childAge", "Age_4_5");
    Start(R"({ "sessionSeconds": 22 })");
    ASSERT_TRUE(game.PlayUntil([&] { return HandShows(); }, 5));
    Put(1, 1);
    ASSERT_TRUE(game.PlayUntil([&] { return sky->stars[2]->pulsation->Active(); }, 8));
    Put(2, 2);

    ASSERT_TRUE(AwaitLooseStars());
    EXPECT_THAT(sky->stars[0]->info.PointCount, testing::AnyOf(1, 2));
    game.Play(9);
    Solve();
    EXPECT_FALSE(AwaitLooseStars());
    for (const int phrase : {24, 1, 2, 3, 6, 7}) EXPECT_EQ(Said(phrase), 1) << phrase;
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.won"));
    EXPECT_TRUE(host->reward);
}

TEST_F(OrderingVisit, EveryLevelIsWonAndItsHelpHasAVoice) {
    Start(R"({ "level": 1, "sessionSeconds": 9999 })");
    int level = 1;
    game.Find<SyntaxManager>()->NewLevelStart.Subscribe(*sky, [&](int number) { level = number; });
    for (int expected = 2; expected <= 45; ++expected) {
        for (const Ref<Star>& star : sky->stars) ASSERT_LT(std::abs(star->object->position.x), 8.1f) << level;
        game.Tap(At("Question/Question"));
        ASSERT_NO_FATAL_FAILURE(Solve());
        AwaitLooseStars();
        ASSERT_EQ(level, expected);
    }
}

TEST_F(OrderingVisit, EveryTouchedNumberIsHeardWhateverElseIsBeingSaid) {
    StartWithNumbers(3);
    for (int touch = 0; touch < 12; ++touch) {
        SyntaxAudioView& voice = *game.Find<SyntaxAudioView>();
        voice.PlayUniversalStartPhrases(1);
        game.Play(0.6f);
        const std::string number = shared::NumberPhrase(3 + touch % 3);
        const int before = TimesPlayed(number);
        game.Tap(*sky->stars[touch % 3]->object);
        game.Play(0.6f);
        EXPECT_EQ(TimesPlayed(number), before + 1);
    }
}

TEST_F(OrderingVisit, ADropPinsOnlyNearAFreeSlot) {
    StartWithNumbers(41); // numbers that have no name
    game.Play(7);         // the opening words are over
    const auto& stars = sky->stars;
    const Vector first = sky->slots[0]->object->WorldPosition(), second = sky->slots[1]->object->WorldPosition();
    Drag(*stars[0], first + Vector{0, 2.5f});
    EXPECT_FALSE(stars[0]->slot);
    Drag(*stars[0], Between(first, second, 0.55f));
    EXPECT_EQ(stars[0]->slot, sky->slots[1]);
    Drag(*stars[1], second);
    EXPECT_FALSE(stars[1]->slot);
    game.Play(4); // it drifts off the other
    Drag(*stars[0], first);
    EXPECT_TRUE(stars[0]->IsInRightSlot() && !sky->slots[1]->star);

    game.Press(OnScreen(*stars[0]->object));
    stars[0]->Unpin();
    game.Release();
    EXPECT_FALSE(stars[0]->slot) << "it was taken from the finger";
}

TEST_F(OrderingVisit, AFullRowKeepsItsRightStarsAndMistakesBringEverMoreHelp) {
    StartWithNumbers(1);
    Put(1, 1);
    Put(2, 0);
    Put(0, 2);
    EXPECT_TRUE(sky->stars[1]->Locked());
    EXPECT_FALSE(sky->stars[0]->slot || sky->stars[2]->slot);
    EXPECT_TRUE(sky->stars[2]->highlight->Active());
    Put(2, 0);
    EXPECT_TRUE(sky->stars[0]->pulsation->Active());
    EXPECT_FALSE(HandShows());
    Put(0, 2);
    EXPECT_TRUE(HandShows());

    game.Play(5);
    EXPECT_FALSE(HandShows());
    EXPECT_TRUE(game.PlayUntil([&] { return HandShows(); }, 8));
}

TEST_F(OrderingVisit, TheTutorialSendsOutAStarThatSitsInTheNextOnesSlot) {
    Start("{}");
    ASSERT_TRUE(game.PlayUntil([&] { return HandShows(); }, 5));
    Put(1, 2);
    ASSERT_TRUE(game.PlayUntil([&] { return sky->stars[2]->pulsation->Active(); }, 8));
    EXPECT_FALSE(sky->stars[1]->slot || sky->slots[2]->star);
}
