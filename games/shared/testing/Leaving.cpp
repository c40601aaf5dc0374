#include "games/shared/testing/Leaving.h"
#include "engine/sound/Mixer.h"
#include "engine/touch/TouchRouter.h"
#include "games/shared/testing/GameTest.h"
#include <random>

using namespace engine;

namespace shared {

namespace {

constexpr float secondsOfPlay[] = {0, 1.5f, 6, 14, 30};
constexpr int mostScreensDeep = 12;

class Child : HostedGame {
public:
    Child(const kit::Game& game, const std::string& language) : HostedGame(game), dice(unsigned(language.front())) {
        host->record.Set("language", language);
    }

    void PayVisit(float seconds, bool leavesPaused) {
        host->Start();
        ASSERT_TRUE(game.PlayUntil([&] { return bool(Back()); }, 10) || game.WaitUntil([&] { return bool(Back()); }))
            << "the game shows no back button";
        for (const double end = Now() + seconds; Now() < end && !Left();) DoSomething();
        host->SetPaused(leavesPaused);
        Leave();
        EXPECT_EQ(host->WaysOut().size(), 1u);
        EXPECT_EQ(host->Count("in_app.refused"), 0);

        ComeAgain();
        game.Frame();
        EXPECT_EQ(game.App().GetClock().scale, 1);
        EXPECT_FALSE(game.Get<TouchRouter>().Blocked());
        EXPECT_THAT(game.Get<Mixer>().Sounding(), testing::IsEmpty());
    }

private:
    double Now() const { return game.App().GetClock().realTime; }
    float Share() { return std::uniform_real_distribution<float>()(dice); }

    // Mostly on what can be touched, as a child would; never on the back button.
    Vector Somewhere() {
        for (int tries = 0;; ++tries) {
            const Vector point = game.screenSize * Vector{Share(), Share()};
            const Ref<Drawable> under = game.Get<TouchRouter>().Under(point).drawable;
            if (under ? under->object != Back().Get() : tries >= 8) return point;
        }
    }

    void DoSomething() {
        const float choice = Share();
        if (choice < 0.6f) game.Tap(Somewhere());
        else if (choice < 0.85f) Drag();
        else if (choice < 0.95f) {
            game.Press(Somewhere(), 1);
            Drag();
            game.Release(1);
        } else {
            host->SetPaused(true);
            game.Tap(Somewhere());
            game.Play(Share());
            host->SetPaused(false);
        }
        game.Play(Share() * Share());
    }

    void Drag() {
        const Vector from = Somewhere();
        game.Drag(from, Somewhere(), 0.2f);
    }

    void Leave() {
        for (int screen = 0; screen < mostScreensDeep && !Left(); ++screen) {
            PressBack();
            PressBack();
            if (game.PlayUntil([&] { return Left(); }, 3)) break;
            host->SetPaused(false); // the way out may wait for the game's clock
        }
        game.Play(8); // a host may take its time, and nothing may ask again meanwhile
    }

    std::mt19937 dice; // of its own, so that the game's chance stays what it is
};

}

void ExpectLeavingEndsWell(const kit::Game& game, const std::string& language) {
    Child child(game, language);
    bool paused = false;
    for (const float seconds : secondsOfPlay) {
        SCOPED_TRACE(testing::Message() << game.id << ", after " << seconds << " s" << (paused ? ", paused" : ""));
        child.PayVisit(seconds, std::exchange(paused, !paused));
        if (testing::Test::HasFatalFailure()) return;
    }
}

}
