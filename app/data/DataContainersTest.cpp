/*
 * Fixes the stored form of the permission record, and the paths that an asset derives from its
 * name, its root directory and the two base folders.
 */
#include "app/data/DataContainers.h"
#include "app/records/AssetInfo.h"
#include "common/log/LogRecorder.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/storage/JsonRecord.h"

using namespace app;
using namespace engine;

TEST(PermissionsData, IsStoredWithNamedTypesAndNumberedStates) {
    const PermissionsData granted =
        PermissionsData({}, true).UpdateData(PermissionState::Granted, PermissionType::PushNotifications);
    // The type is a key by name, the state a number: Granted is the fourth state, counted from 0,
    // hence 3.
    const std::string stored = R"({"PermissionStates":{"PushNotifications":3},"PushPermissionChecked":true})";
    EXPECT_EQ(ToJsonText(granted), stored);

    const PermissionsData loaded = *FromJsonText<PermissionsData>(stored);
    // Type 9 is not in the record, so asking for it adds nothing and the text stays the same.
    EXPECT_EQ(ToJsonText(loaded.UpdateDataBySupportedTypes({PermissionType::PushNotifications, PermissionType(9)})), stored);
    EXPECT_TRUE(loaded.UpdateDataBySupportedTypes({}).PermissionStates.empty());
}

TEST(AssetInfo, DerivesItsPaths) {
    common::ApplicationUtils::SetStreamingAssetsPath("/packaged");
    common::ApplicationUtils::SetPersistentDataPath("/kept");
    const common::LogRecorder log;
    const AssetInfo game("x", "games", true);
    EXPECT_EQ(game.LocalArchivePath(), "/packaged/games/x.zip");
    EXPECT_EQ(game.DownloadedFolderPath(), "/kept/x");
    EXPECT_EQ(AssetInfo("x", "", false).LocalManifestPath(), "/packaged/x/manifest.json");

    AssetInfo(" ", "games", true);
    // The blank name logs the only line; the assets above log none.
    EXPECT_THAT(log.Lines(), testing::ElementsAre(testing::EndsWith("rootDirectoryName: games. isZip: True")));
    // The path is shared by the whole program, so it is reset for the tests that follow.
    common::ApplicationUtils::SetPersistentDataPath("");
}
