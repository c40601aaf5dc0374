/*
 * Checks what the client settings hold when their section, or a member of it, is empty, null or
 * missing. The tests parse short documents with CreateFromString and compare single settings. In
 * the first one the recorded log also shows whether missing sections were reported.
 */
#include "app/config/RemoteConfig.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace app;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(RemoteConfig, DefaultsFillOnlyAClientSectionThatIsThere) {
    common::LogRecorder log;
    // "Client" with a capital is found as "client", both for the typed fields and for the raw
    // section.
    const RemoteConfig with = *RemoteConfig::CreateFromString(R"({"Client":{},"tests":{}})");
    EXPECT_EQ(with.Client.Cats, "old");
    EXPECT_EQ(with.Client.FreeMemoryLimitMb, 200);
    EXPECT_EQ(with.Client.OnboardingWvUrl, "index.html");
    EXPECT_EQ(with.Client.PushNotificationsUrl, "http://127.0.0.1:8470/token-register");
    EXPECT_FALSE(with.Client.LocalizedAudioConfig());
    EXPECT_TRUE(with.RawClientCfg.IsObject());
    EXPECT_THAT(log.Lines(), ElementsAre());

    // With no client section the defaults above are not applied: Cats is absent instead of "old",
    // and the limit is 0 instead of 200. The tile catalog has its backup address even so.
    const RemoteConfig without = *RemoteConfig::CreateFromString("{}");
    EXPECT_FALSE(without.Client.Cats);
    EXPECT_EQ(without.Client.FreeMemoryLimitMb, 0);
    EXPECT_EQ(without.Client.TileCatalogConfig.CfgUrl, TileCatalogConfig::DEFAULT_CFG_BACKUP_URL);
    EXPECT_TRUE(without.RawCfg.IsObject());
    EXPECT_TRUE(without.RawClientCfg.IsNull());
    EXPECT_THAT(log.Lines(), ElementsAre("REMOTE CONFIG CLIENT WAS NULL!", "REMOTE CONFIG TESTS WAS NULL!"));
}

TEST(RemoteConfig, ANullSectionIsAMissingOneAndDiffersFromAnEmptyOne) {
    // Taken by value, because the Result that holds it is gone at the end of the statement.
    const ClientConfig nulls = RemoteConfig::CreateFromString(R"({"client":{"tile_catalog_config":null,"game_map":null,
        "debug-mask":null,"addressables_configs_urls":null,"kidscore_config":null,"daily":null}})")
                                   ->Client;
    EXPECT_FALSE(nulls.TileCatalogConfig.DefaultCfgUrl);
    // The game map differs from the tile catalog: null gives it an empty text, and an empty object
    // gives it no address at all.
    EXPECT_EQ(nulls.GameMap.ConfigUrl, "");
    // Null brings in these two tags, while the empty list below means no tags.
    EXPECT_THAT(nulls.DebugMaskFilter, UnorderedElementsAre("Critical", "Native"));
    EXPECT_FALSE(nulls.KidsCoreConfig);
    EXPECT_FALSE(nulls.IsDailyActive());

    const ClientConfig empties = RemoteConfig::CreateFromString(R"({"client":{"tile_catalog_config":{},"game_map":{},
        "debug-mask":[],"kidscore_config":{},"daily":{"active":true}}})")
                                     ->Client;
    EXPECT_EQ(empties.TileCatalogConfig.DefaultCfgUrl, TileCatalogConfig::DEFAULT_CFG_BACKUP_URL);
    EXPECT_FALSE(empties.GameMap.ConfigUrl);
    EXPECT_THAT(empties.DebugMaskFilter, ElementsAre());
    // An empty object makes the setting present, though it sets nothing.
    EXPECT_TRUE(empties.KidsCoreConfig);
    EXPECT_TRUE(empties.IsDailyActive());
}
