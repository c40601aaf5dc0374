/*
 * Checks the id's form, that a second provider finds the same one, and that it goes with its
 * folder.
 */
#include "engine/device/DeviceId.h"
#include "engine/storage/Folders.h"

using namespace engine;

TEST(DeviceId, LastsAsLongAsTheDataFolder) {
    const std::string id = DesktopUdidProvider().UDID();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{32}"));
    EXPECT_EQ(DesktopUdidProvider().UDID(), id);

    // Takes the stored file away, so the next provider has to draw again.
    std::filesystem::remove_all(PrivateFolder());
    EXPECT_NE(DesktopUdidProvider().UDID(), id);
}
