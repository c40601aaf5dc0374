/*
 * Runs Voice inside a mock game and visit, and checks which phrases are begun, in what order, and
 * what their waiters are told. Most tests call Begin, say something and compare the result of
 * Spoken, which plays on until the queue is empty. The last test needs no game and checks the
 * steps of Turns alone.
 */
#include "games/shared/sound/Voice.h"
#include "engine/sound/Mixer.h"
#include "games/shared/Shared.h"
#include "games/shared/lessons/Phrase.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace {

struct Voices : GameTest {
    Voices()
        : GameTest(
              {"probe", {"games/shared/test-resources", "games/shared/resources"}, "Root", "mock_dto", AddSharedComponents}) {}
    void Begin() {
        host->Start();
        game.Await(Visit::Of(*host->scope).Begin());
    }
    Voice& voice() { return Voice::Of(*host->scope); }
    // All that was begun since the last call.
    std::string Spoken() {
        game.PlayUntil([&] { return !voice().Speaking(); });
        std::string all;
        for (const PlayedSound& sound : game.Get<Mixer>().Played()) all += sound.clip + " ";
        game.Get<Mixer>().ForgetPlayed();
        return all;
    }
};

}

TEST_F(Voices, ABusyVoiceIsCutSkippedOrWaitedForAndEveryWaiterLearnsWhich) {
    // How the third phrase is said, what is begun, and which of the three are heard out. With Cut,
    // "one" has begun and so is listed, yet its waiter gets false.
    const std::tuple<Busy, std::string, std::vector<bool>> cases[] = {{Busy::Cut, "one three ", {false, false, true}},
                                                                      {Busy::Skip, "one two ", {true, true, false}},
                                                                      {Busy::Wait, "one three ", {true, false, true}},
                                                                      {Busy::Queue, "one two three ", {true, true, true}}};
    Begin();
    for (const auto& [busy, spoken, heardOut] : cases) {
        const Task<> said[] = {voice().Say("one"), voice().Say("two", Busy::Queue), voice().Say("three", busy)};
        EXPECT_EQ(Spoken(), spoken);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(game.Await(said[i]), heardOut[i]) << spoken << i;
    }
}

TEST_F(Voices, AnIdleChildIsRemindedEverMoreSeldomAndAtOnceWhenItHasTouchedAnything) {
    Begin();
    const auto spokenIn = [&](int hints) {
        const int before = TimesPlayed("one");
        // Seven seconds lie between reminders, so that one phrase is over before the next is asked
        // for.
        for (int i = 0; i < hints; ++i, game.Play(7)) voice().Remind("one");
        return TimesPlayed("one") - before;
    };
    EXPECT_EQ(spokenIn(2), 2);
    // These are reminders 3 to 25, of which the 4th, 8th and 16th are spoken.
    EXPECT_EQ(spokenIn(23), 3); // the rest of three minutes
    for (int i = 0; i < 3; ++i) {
        game.Tap(Vector{100, 100});
        EXPECT_EQ(spokenIn(1), 1);
    }
    // Each id has a count of its own, so this one is due for the first time.
    EXPECT_TRUE(voice().MayRemind("another"));
}

TEST_F(Voices, TheGapInAPhraseKeepsTheVoiceBusyAndACutThereDropsTheRest) {
    Begin();
    const Task<> whole = SayPhrase(*host->scope, {"one", "two"}, 0.5f, Busy::Cut);
    // Skipped as a whole, since the voice is still busy with the first phrase.
    SayPhrase(*host->scope, {"three", "three"}, 0.5f, Busy::Skip);
    EXPECT_EQ(Spoken(), "one gap two ");
    EXPECT_TRUE(game.Await(whole));

    const Task<> cut = SayPhrase(*host->scope, {"one", "two"}, 0.5f, Busy::Cut);
    // Spoken has forgotten the earlier gap, so this waits for the new one. The cut then falls
    // between "one" and "two".
    ASSERT_TRUE(game.PlayUntil([&] { return TimesPlayed("gap"); }));
    voice().Say("three");
    EXPECT_EQ(Spoken(), "one gap three ");
    EXPECT_FALSE(game.Await(cut));
}

TEST_F(Voices, APhraseOutlastsThePauseAndItsFamilyTakesTurnsOverVisits) {
    host->record.Set("language", "rus");
    Begin();
    const Task<> said = voice().Say("count");
    host->SetPaused(true);
    game.Play(2);
    // Held by the pause, the phrase is neither completed nor cancelled.
    EXPECT_FALSE(said.Done());
    host->SetPaused(false);
    EXPECT_EQ(Spoken(), "two ");

    ComeAgain();
    Begin();
    voice().Say("count");
    // The family goes on where the last visit left it; with fresh turns "two" could come again.
    EXPECT_EQ(Spoken(), "one ");
}

TEST(Turns, OneOrTwoOnBeginsAnewInsteadOfWrappingRound) {
    Turns turns;
    std::set<std::pair<int, int>> steps;
    for (int i = 0, last = 0; i < 200; ++i) {
        const int next = turns.Next(Pick::OneOrTwoOn, 3);
        steps.emplace(std::exchange(last, next), next);
    }
    // From 1 the steps lead to 2 or past the end, which begins anew at 0. Wrapping round would
    // also give 2 to 1, since 2 + 2 is 4 and leaves 1.
    EXPECT_EQ(steps, (std::set<std::pair<int, int>>{{0, 1}, {0, 2}, {1, 2}, {1, 0}, {2, 0}}));
}
