/*
 * Plays the win screen with its real scene and sounds through each way it can end: by time, coin
 * or scene load. After each it expects one callback, no shade and no sound. A second test wins
 * again from within a callback and then restarts.
 */
#include "app/ui/win/ContentCommonUI.h"
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioSystem.h"
#include "app/ui/testing/TestUI.h"
#include "app/ui/win/CongratulateMessage.h"
#include "engine/sound/Mixer.h"

using namespace app;
using namespace engine;

struct WinScreen : TestUI {
    // The audio components are added before the scene that needs them, and AudioSystem's instance
    // is used only after that scene has had a frame.
    WinScreen() {
        AddAudioComponents(game.components);
        game.scope->AddScene("AudioSystem");
        game.Frame();
        AudioSystem::Instance()->InitDefaultDatabase("Eng");
    }
    void Win() {
        win.Congratulate({}, [this] { ++completions; });
    }
    Object& Coin() { return *win.object->At("Message/Party/Purse/Coin"); }
    float Shade() { return win.object->At("Shade")->Get<Image>().color.a; }

    ContentCommonUI& win = *settings.UiManager();
    int completions = 0;
};

TEST_F(WinScreen, HoweverItEndsItCallsBackOnceAndTheNextOneHasAllItsTime) {
    // They run one after another on the same screen, so anything left over from one spoils the
    // next. The late coin is tapped at 1.5 + 1.9 = 3.4 seconds: its second then runs past the
    // default hiding time of 4, and the callback must still come once.
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"by itself", [] {}},
        {"by the coin, tapped twice", [&] { game.Tap(Coin()), Coin().Get<Button>().Click(); }},
        {"by the coin at the last moment", [&] { game.Play(1.9f), game.Tap(Coin()); }},
        {"by a scene load", [&] { win.OnLoadingStarted(), win.OnLoadingStarted(); }},
        {"by itself again", [] {}}};
    for (const auto& [how, end] : endings) {
        completions = 0;
        Win();
        game.Play(1.5f);
        EXPECT_TRUE(completions == 0 && Coin().Active() && Shade() > 0.5f) << how;
        EXPECT_FALSE(Mixer::Current().Sounding().empty()) << how;
        end();
        EXPECT_TRUE(game.PlayUntil([&] { return completions > 0; }, 3)) << how;
        // Gives the shade time to fade, and a wrong second callback time to arrive.
        game.Play(0.7f);
        EXPECT_EQ(completions, 1) << how;
        EXPECT_EQ(Shade(), 0) << how;
        EXPECT_TRUE(Mixer::Current().Sounding().empty()) << how;
    }
}

TEST_F(WinScreen, ACallbackMayWinAgainAndARestartDropsIt) {
    // The first showing goes after 0.2 seconds, and its callback starts the one that is seen
    // below.
    win.Congratulate({}, [this] { Win(); }, false, 0.2f);
    game.Play(2);
    EXPECT_TRUE(Coin().Active() && Shade() > 0.5f);
    common::RestartContainer::RestartAll();
    // Longer than the default 4 seconds, so a timer or callback that outlived the restart would be
    // counted.
    game.Play(6);
    EXPECT_EQ(completions, 0);
    EXPECT_EQ(Shade(), 0);
}
