/*
 * Plays a game at random in longer and longer visits and checks that the back button ends each one
 * once and leaves nothing behind. One Child pays all the visits, so each new host gets the record
 * of the last; PayVisit ends by making that host, and the next call starts it.
 */
#include "games/shared/testing/Leaving.h"
#include "engine/RandomFinger.h"
#include "engine/sound/Mixer.h"
#include "engine/touch/TouchRouter.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;

namespace shared {

namespace {

constexpr float secondsOfPlay[] = {0, 1.5f, 6, 14, 30};
constexpr int mostScreensDeep = 12;

class Child : HostedGame {
public:
    // The language's first letter seeds the finger, so the language must not be empty. The finger
    // keeps off the back button, which is left to Leave.
    Child(const kit::Game& visited, const std::string& language) : HostedGame(visited), finger(game, unsigned(language.front())) {
        host->record.Set("language", language);
        finger.avoids = [this](const Object& touched) { return &touched == Back().Get(); };
    }

    void PayVisit(float seconds, bool leavesPaused) {
        host->Start();
        ASSERT_TRUE(game.PlayUntil([&] { return bool(Back()); }, 10) || game.WaitUntil([&] { return bool(Back()); }))
            << "the game shows no back button";
        for (const double end = Now() + seconds; Now() < end && !Left();) DoSomething();
        host->SetPaused(leavesPaused);
        Leave();
        // Back is pressed twice on each screen, yet the game may ask to leave only once.
        EXPECT_EQ(host->WaysOut().size(), 1u);
        EXPECT_EQ(host->Count("in_app.refused"), 0);

        // The new host is not started yet, so what is still slowed, blocked or sounding was left
        // by the old game.
        ComeAgain();
        game.Frame();
        EXPECT_EQ(game.App().GetClock().scale, 1);
        EXPECT_FALSE(game.Get<TouchRouter>().Blocked());
        EXPECT_THAT(game.Get<Mixer>().Sounding(), testing::IsEmpty());
    }

private:
    double Now() const { return game.App().GetClock().realTime; }

    void DoSomething() {
        if (finger.Share() < 0.95f) finger.Touch();
        else {
            host->SetPaused(true);
            game.Tap(finger.Somewhere());
            game.Play(finger.Share());
            host->SetPaused(false);
        }
        game.Play(finger.Share() * finger.Share());
    }

    void Leave() {
        // The limit ends the loop for a game that never lets go; the count of ways out then fails
        // the visit.
        for (int screen = 0; screen < mostScreensDeep && !Left(); ++screen) {
            PressBack();
            PressBack();
            if (game.PlayUntil([&] { return Left(); }, 3)) break;
            host->SetPaused(false); // the way out may wait for the game's clock
        }
        game.Play(8); // a host may take its time, and nothing may ask again meanwhile
    }

    RandomFinger finger;
};

}

void ExpectLeavingEndsWell(const kit::Game& game, const std::string& language) {
    Child child(game, language);
    bool paused = false;
    for (const float seconds : secondsOfPlay) {
        SCOPED_TRACE(testing::Message() << game.id << ", after " << seconds << " s" << (paused ? ", paused" : ""));
        child.PayVisit(seconds, std::exchange(paused, !paused));
        // A fatal failure only returns from PayVisit, so the further visits are stopped here.
        if (testing::Test::HasFatalFailure()) return;
    }
}

}
