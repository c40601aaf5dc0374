/*
 * Plays a packaged video through the real screen and taps its controls as a child would, then
 * tries a file that is missing. Both tests end by checking that neither a player nor an open
 * screen is left.
 */
#include "app/ui/video/VideoPlayback.h"
#include "app/ui/testing/TestUI.h"
#include "engine/storage/Folders.h"

using namespace app;
using namespace engine;

struct VideoScreen : TestUI {
    VideoScreen() { AddVideoComponents(game.components); }
    Task<Result<>> Watch(const std::string& name) {
        auto& playback = game.top->Add(game.scope->LoadTemplate<VideoPlayback>("Screens/Video/Player"));
        return playback.Watch(PackagedRoot() / "engine/video/test-resources" / name);
    }
};

TEST_F(VideoScreen, HidesItsControlsWhilePlayingAndPausesSeeksAndLeaves) {
    const Task<Result<>> watching = Watch("colours.webm");
    const Ref<VideoPlayer> player = game.Find<VideoPlayer>();
    const Ref<UIVideoPlayerScreen> controls = game.Find<UIVideoPlayerScreen>();
    const auto part = [&](const std::string& path) -> Object& { return *controls->object->At("Safe/" + path); };
    ASSERT_TRUE(game.WaitUntil([&] { return player->Playing(); }));
    // Longer than the default hideControlsAfter of 2.5 seconds.
    game.Play(3);
    EXPECT_FALSE(controls->ControlsShown());

    game.Tap(part("Pause")); // only brings the controls back
    game.Play(0.3f);
    EXPECT_TRUE(player->Playing() && controls->IsShowed());
    game.Tap(part("Pause"));
    // Pulls the slider back to its start, where the current time is written. The video was paused
    // before the drag, so letting go does not start it.
    game.Drag(game.ScreenPointOf(part("Bar/Slider")), game.ScreenPointOf(part("Bar/Now")));
    // As long as the wait that hid the controls above, but a paused video does not count it, so
    // Back can still be tapped.
    game.Play(3);
    EXPECT_EQ(std::tuple(player->Time(), player->Playing()), std::tuple(0, false));
    // The two texts are joined: "00:00" now and "00:06" at the end.
    EXPECT_EQ(part("Bar/Now").Get<Label>().text + part("Bar/End").Get<Label>().text, "00:0000:06");

    game.Tap(part("Back"));
    EXPECT_TRUE(game.Await(watching));
    EXPECT_FALSE(player || controls || screens.LastOpenScreen());
}

TEST_F(VideoScreen, LeavesNothingBehindWhenThereIsNoVideo) {
    EXPECT_FALSE(game.Await(Watch("missing.webm")));
    game.Frame();
    EXPECT_FALSE(game.Find<VideoPlayer>() || screens.LastOpenScreen());
}
