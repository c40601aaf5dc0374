/*
 * Drives a simulated device volume through small and large steps, a loss of focus and the end of
 * the controller, and checks which volumes are passed on.
 */
#include "app/sound/VolumeManager.h"
#include "engine/TestScene.h"
#include "engine/device/MediaVolume.h"

using namespace app;
using namespace engine;

TEST(VolumeManager, TellsRealChangesWhileTheAppIsInFront) {
    TestScene game;
    MediaVolume& device = game.Get<MediaVolume>();
    device.Report(100, 200);
    const Ref<VolumeController> first = &game.Make<VolumeController>();
    const Ref<VolumeController> second = &game.Make<VolumeController>();
    game.Frame();
    EXPECT_FALSE(second->IsEnabled());
    // Destroying the duplicate must leave the first controller's tracking alone, or nothing below
    // would be told.
    second->Destroy();
    game.Frame();

    std::vector<float> told;
    first->VolumeChanged.Subscribe(*first, [&](float volume) { told.push_back(volume); });
    // 0.505 is within a hundredth of the 0.5 at the start; the 0.52 after it is not.
    device.Report(101, 200);
    device.Report(104, 200);
    game.SetFocus(false);
    device.Report(20, 200);
    game.SetFocus(true);
    device.Report(21, 200); // counts from the volume at the return
    // A maximum of 0 is told as volume 0.
    device.Report(5, 0);
    EXPECT_THAT(told, testing::ElementsAre(0.52f, 0));

    first->Destroy();
    game.Frame();
    EXPECT_FALSE(VolumeManager::Instance().IsTracking());
}
