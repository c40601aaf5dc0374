/*
 * Runs the whole start-up against stored configuration texts, broken and sound, and checks what
 * reaches the later steps. The texts are saved after the TestRun is built and before StartsUp, so
 * start-up itself is what reads them.
 */
#include "app/loop/testing/TestRun.h"

using namespace app;

TEST(ConfigSteps, TheCatalogIsReachedWhateverIsStored) {
    // From text cut off in the middle, through JSON of the wrong shape, to a sound object with one
    // field of the wrong type. The last one also stores an empty protocol list, yet the default
    // host must still be there afterwards.
    const char* damaged[] = {
        R"({"client": {"protocols": {"main-c)",
        "\xff\xfe not JSON",
        "[1, 2]",
        "null",
        R"({"client": 5})",
        R"({"client": {"free_memory_limit_mb": "much", "protocols": []}})",
    };
    for (const char* text : damaged) {
        SCOPED_TRACE(text);
        TestRun run;
        RealmDatabase::SaveDefaultConfig(text);
        RealmDatabase::SaveAbTest(text);
        ASSERT_TRUE(run.StartsUp()) << run.app.loop.Model().Name();

        EXPECT_EQ(run.log.Count("received RemoteConfigApplied"), 1);
        EXPECT_TRUE(run.global.RemoteConfig->Client.Protocols.contains("squidex-assets"));
        EXPECT_FALSE(run.Last<Cmd::SetupAudioConfig>().localizedAudioConfig.empty());
        EXPECT_FALSE(run.Last<Cmd::LoadAddressablesConfigs>().addressablesConfigsUrls.empty());
        EXPECT_TRUE(ConfigService(Language::Rus).LoadDefault()) << "the next start finds a sound one";
    }
}

TEST(ConfigSteps, TheStoredExperimentSteersTheRestOfStartUp) {
    TestRun run;
    // Two client fields are stored and nothing else: both must take effect, while the protocols,
    // which the text leaves out, must survive.
    RealmDatabase::SaveAbTest(R"({"client": {"clear_addressables_cache": true, "addressables_configs_urls": ["trial"]}})");
    ASSERT_TRUE(run.StartsUp());
    EXPECT_EQ(run.log.Count("=> ClearAddressablesCache with cmds ClearAddressablesCache"), 1);
    EXPECT_EQ(run.Last<Cmd::LoadAddressablesConfigs>().addressablesConfigsUrls, std::vector<std::string>{"trial"});
    EXPECT_TRUE(run.global.RemoteConfig->Client.Protocols.contains("squidex-assets")) << "merged, not replaced";
}
