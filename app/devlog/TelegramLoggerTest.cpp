/*
 * Plays taps, swipes and calls into the scene of the log popup and reads the outcome from its
 * title. Time is moved on by hand, which lets the tests pass the tap pause, the upload's limit and
 * the popup's two seconds.
 */
#include "app/devlog/TelegramLogger.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app;

namespace {

struct LogSender : testing::Test {
    LogSender() {
        AddDevLogComponents(game.components);
        game.scope->AddScene("Scenes/Parts/LogSender");
    }

    std::string Shown() {
        const Ref<Label> title = game.Find<Label>();
        return title ? title->text : "";
    }
    void Tap(int times) {
        for (int tap = 0; tap < times; ++tap) game.Tap({50, 50});
    }
    void Swipe(int fingers, float toHeight) {
        Input& input = game.Get<Input>();
        for (int finger = 0; finger < fingers; ++finger) input.Move(finger, {50, toHeight});
        game.Frame();
    }

    TestScene game{"app/resources"};
};

TEST_F(LogSender, TenTapsInARowAskForIt) {
    Tap(9);
    // Half a second is more than the allowed 0.3, so the next nine taps start again from one.
    game.Play(0.5f);
    Tap(9);
    EXPECT_EQ(Shown(), "");
    Tap(1);
    EXPECT_EQ(Shown(), "Success!");
}

TEST_F(LogSender, ThreeFingersAskForItOnce) {
    for (int finger = 0; finger < 3; ++finger) game.Press({50, 50}, finger);
    // Two fingers move 150 pixels, far enough, but three are required.
    Swipe(2, 200);
    EXPECT_EQ(Shown(), "");
    Swipe(3, 250);
    EXPECT_EQ(Shown(), "Success!");
    game.Play(2.1f);
    // The fingers were not lifted since the first swipe, so it does not fire again.
    Swipe(3, 400);
    EXPECT_EQ(Shown(), "");
}

TEST_F(LogSender, AnUploadHasTenSeconds) {
    const Ref<TimeoutController> popup = game.Find<TimeoutController>();
    popup->OnStartedUpload("");
    game.Play(10.1f);
    // This success comes after the timeout and must not replace its title.
    popup->OnFinishedUpload(true);
    EXPECT_EQ(Shown(), "Timeout :(");
    TelegramLoggerGlobalListener::TriggerLogfileDelivery("again");
    EXPECT_EQ(Shown(), "Success!");
    game.Play(2.1f);
    EXPECT_EQ(Shown(), "");
}

}
