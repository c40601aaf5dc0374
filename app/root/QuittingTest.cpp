/*
 * Quits the app 0, 2, 4 and so on frames into the audio step, until a run outlasts that step and
 * ends the loop.
 */
#include "app/root/testing/TestApp.h"

using namespace app;

// TestApp fails on any fault in the log.
TEST(Quitting, IsQuietAtAnyMomentOfAStepThatLoadsSounds) {
    TestApp app;
    app.SkipOnboarding();
    for (int frames = 0, begun = 1; begun; frames += 2) {
        app.Launch();
        while (!app.IsIn<AppModel::PreparingAudioSystem>()) app->Frame();
        for (int frame = 0; frame < frames; ++frame) app->Frame();
        begun = app.IsIn<AppModel::PreparingAudioSystem>();
        app.Quit();
    }
}
