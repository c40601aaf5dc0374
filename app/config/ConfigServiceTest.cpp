/*
 * Checks how configurations are loaded, merged, refused and migrated, with a small built-in
 * configuration packaged for each test. StartFrom stores a generated text and puts it in force;
 * the cases then act on the service and compare the running document, the stored texts and the
 * reasons announced. Documents are compared as compact JSON text, so the order of members counts.
 * The migration is a task, which the test scene drives frame by frame.
 */
#include "app/config/ConfigService.h"
#include "app/data/RealmDatabase.h"
#include "app/data/testing/TestDataFolder.h"
#include "common/log/LogRecorder.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/settings/AdminData.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

// Doubled braces stand for single ones in the format, so "x":1 gives {"client":{"x":1}} and an
// empty text gives {"client":{}}.
std::string WithClient(std::string_view members) {
    return Format(R"({{"client":{{{0}}}}})", members);
}

class Configuration : public testing::Test {
protected:
    Configuration() {
        // The version that migration is expected to stamp on an answer.
        common::ApplicationUtils::SetVersion("2.0.0");
        // The service already exists here, but it holds the resources by reference, so it finds
        // this folder too.
        resources.SearchFirst(packaged.Path());
        Package(
            R"("protocols":{"a":"2","c":"2"},"audio_config":{"eng":"e"},"kidscore_config":{"k":1},"addressables_configs_urls":["u"])");
    }

    void Package(std::string_view clientMembers) {
        ASSERT_TRUE(WriteFile(packaged / "eng-remote-config-mock.json", WithClient(clientMembers)));
        // With an empty list of tests nothing is drawn, and a generated configuration has the
        // packaged client unchanged.
        ASSERT_TRUE(WriteFile(packaged / "default-tests-eng.json", R"({"tests":[]})"));
    }
    // A failed ASSERT leaves only this helper, not the test that calls it. The reason announced by
    // LoadDefault is cleared, so a test sees just what it causes itself.
    void StartFrom(std::string_view clientMembers) {
        RealmDatabase::SaveDefaultConfig(WithClient(clientMembers));
        ASSERT_TRUE(service.LoadDefault());
        reasons.clear();
    }
    std::string Running() const { return service.Config()->RawCfg.Compact(); }

    // The folders and resources are declared ahead of the service, so they are built before it and
    // destroyed after it.
    TestDataFolder data;
    TemporaryFolder packaged;
    Resources resources;
    TestScene engine;
    common::LogRecorder log;
    ConfigService service{Language::Eng, resources};
    std::vector<std::string> reasons;
    // Declared last and so destroyed first, since the callback uses both the service and the list
    // of reasons.
    Subscription listening = service.ConfigUpdated.Subscribe([this](const SharedRemoteConfig& config, const std::string& reason) {
        // Compares pointers: the object announced must be the very one that Config() returns by
        // then.
        EXPECT_EQ(config, service.Config());
        reasons.push_back(reason);
    });
};

}

TEST_F(Configuration, MergesAnswersIntoACopy) {
    // Rows hold the client members in force, those of the answer and those expected. Lists unite
    // without duplicates: ["x","y"] and ["z","x","z"] give ["x","y","z"]. The address list is
    // replaced instead, except in the last row: a second list of that name leaves no single match,
    // so the union ["a","b"] remains.
    const struct {
        const char *current, *incoming, *result;
    } cases[] = {
        {R"("protocols":{"a":1,"b":1},"debug-mask":["x","y"])", R"("debug-mask":["z","x","z"],"protocols":{"a":2},"new":1)",
         R"("protocols":{"a":2,"b":1},"debug-mask":["x","y","z"],"new":1)"},
        {R"("free_memory_limit_mb":5)", R"("free_memory_limit_mb":null)", R"("free_memory_limit_mb":5)"},
        {"", R"("skip_onboarding":null,"timer_wv_url":null,"daily":{"active":null},"x":[null])", R"("daily":{},"x":[null])"},
        {R"("addressables_configs_urls":["a"])", R"("addressables_configs_urls":["b"])", R"("addressables_configs_urls":["b"])"},
        {R"("addressables_configs_urls":["a"])", R"("addressables_configs_urls":null)", R"("addressables_configs_urls":["a"])"},
        {R"("addressables_configs_urls":["a"])", "", R"("addressables_configs_urls":["a"])"},
        {"", R"("addressables_configs_urls":["b"])", R"("addressables_configs_urls":["b"])"},
        {R"("addressables_configs_urls":["a"],"x":{"addressables_configs_urls":[]})", R"("addressables_configs_urls":["b"])",
         R"("addressables_configs_urls":["a","b"],"x":{"addressables_configs_urls":[]})"},
    };
    for (const auto& [current, incoming, result] : cases) {
        StartFrom(current);
        // Held across the update to show that the merge does not write into the former object.
        const SharedRemoteConfig before = service.Config();
        EXPECT_TRUE(service.ApplyAnswer(WithClient(incoming), "Answer"));
        EXPECT_EQ(Running(), WithClient(result));
        EXPECT_EQ(before->RawCfg.Compact(), WithClient(current));
        // The answer is stored as it arrived, nulls included, and not as the merged document.
        EXPECT_EQ(RealmDatabase::GetAbTest(), WithClient(incoming));
        EXPECT_THAT(reasons, ElementsAre("Answer"));
    }
}

TEST_F(Configuration, ABadTextIsNeitherStoredNorApplied) {
    StartFrom(R"("protocols":{"a":"1"})");
    const std::string before = Running(), good = WithClient(R"("x":1)");
    // A good answer is stored beforehand, so that a bad one written over it would show.
    RealmDatabase::SaveAbTest(good);
    // The texts fail at different depths: no JSON, JSON but no object, a client that is no object,
    // and members of the wrong type. The "y":1 beside a bad member shows that nothing is applied
    // in part.
    for (const std::string& bad : {std::string("<html>"), std::string("[]"), std::string("null"), std::string(R"({"client":3})"),
                                   WithClient(R"("y":1,"free_memory_limit_mb":"much")"), WithClient(R"("kidscore_config":[])")}) {
        EXPECT_FALSE(service.ApplyAnswer(bad, "Answer")) << bad;
        EXPECT_FALSE(service.UpdateConfig(bad, UpdateType::Merge, "Merge")) << bad;
        EXPECT_FALSE(service.UpdateConfig(bad, UpdateType::Replace, "Replace")) << bad;
    }
    EXPECT_EQ(Running(), before);
    EXPECT_EQ(RealmDatabase::GetAbTest(), good);
    EXPECT_THAT(reasons, ElementsAre());
}

TEST_F(Configuration, DamagedStoredTextsCountAsMissing) {
    // Empty, cut off, wrongly typed, a list, and a client that is null: each is tried both as the
    // generated text and as the answer.
    for (const std::string damaged :
         {"", R"({"client":{"prot)", R"({"client":{"protocols":[]}})", "[]", R"({"client":null,"tests":1})"}) {
        RealmDatabase::SaveDefaultConfig(damaged);
        RealmDatabase::SaveAbTest(damaged);
        reasons.clear();
        EXPECT_FALSE(service.LoadDefault()) << damaged;
        EXPECT_FALSE(service.UpdateFromGenerated("Logout"));
        // The damaged text could be read from the store, so the new one takes its place, and
        // LoadDefault succeeds further down.
        EXPECT_TRUE(service.GenerateDefault());
        service.Migrator().MigrateStoredAnswer();
        // Migration must not have turned the damaged answer into a usable one.
        EXPECT_FALSE(service.UpdateConfigFromPersisted("Start"));
        EXPECT_TRUE(service.LoadDefault());
        // "2" is the packaged value, which shows where the configuration came from.
        EXPECT_EQ(service.Config()->Client.Protocols.at("a"), "2");
        EXPECT_THAT(reasons, ElementsAre("GenerateDefault", "LoadDefaultLocal"));
    }
}

TEST_F(Configuration, OtherHostsInTheSettingsBeginAnew) {
    StartFrom(R"("x":1)");
    RealmDatabase::SaveAbTest(WithClient(R"("y":2)"));
    // StartFrom has recorded the cluster, so with unchanged settings this load removes nothing.
    EXPECT_TRUE(service.LoadDefault());

    std::string& cluster = common::AdminData::Instance().connectionsData.ClusterHost;
    const std::string before = std::exchange(cluster, "https://other.test");
    // The load notices the new host, removes the stored texts and records the host. It then finds
    // nothing to load.
    EXPECT_FALSE(service.LoadDefault());
    EXPECT_EQ(service.LoadPersistedRemoteConfig(), "");
    EXPECT_TRUE(service.GenerateDefault());
    EXPECT_TRUE(service.LoadDefault());
    // The settings are shared by the whole process, so the former host is put back for other
    // tests.
    cluster = before;
}

TEST_F(Configuration, AMergeBeforeAnyReplaceGivesTheStoredConfiguration) {
    // Stored but not loaded: the configuration in force is still the empty one. The merge
    // therefore falls back to this text and drops "y".
    RealmDatabase::SaveDefaultConfig(WithClient(R"("x":1)"));
    service.UpdateConfig(WithClient(R"("y":2)"), UpdateType::Merge, "Early");
    EXPECT_EQ(Running(), WithClient(R"("x":1)"));
}

TEST_F(Configuration, TheNextStartFindsTheMigratedAnswerUntilSignOut) {
    StartFrom(R"("protocols":{"a":"2"},"audio_config":{},"x":1)");
    service.ApplyAnswer(WithClient(R"("skip_onboarding":true)"), "Answer");
    service.Migrator().MigrateStoredAnswer();

    // A second service over the same store plays the next start of the app.
    ConfigService next(Language::Eng, resources);
    ASSERT_TRUE(next.LoadDefault());
    ASSERT_TRUE(next.UpdateConfigFromPersisted("Start"));
    EXPECT_TRUE(next.Config()->Client.SkipOnboarding);
    // "x" comes from the generated text beneath the answer, while the stamp below was added to the
    // stored answer by the migration.
    EXPECT_EQ(next.Config()->RawClientCfg["x"], 1);
    EXPECT_EQ(next.Config()->RawClientCfg["lastKnownClientVersion"], "2.0.0");

    // The generated text has no skip_onboarding, so going back to it takes the answer's away. The
    // empty reason is announced under a placeholder.
    ASSERT_TRUE(service.UpdateFromGenerated(""));
    EXPECT_FALSE(service.Config()->Client.SkipOnboarding);
    EXPECT_EQ(reasons.back(), "reason_is_null_or_empty");
}

TEST_F(Configuration, MigratesTheGeneratedConfiguration) {
    // These values differ from the packaged ones, so a migration that overwrote them would show.
    const std::string own = R"("audio_config":{"eng":"own"},"kidscore_config":{})";
    // From {"a":"1","b":"1"} and the packaged {"a":"2","c":"2"}: "a" is raised, "c" is added, and
    // "b", which the package lacks, stays.
    const std::string completed = R"("protocols":{"a":"2","b":"1","c":"2"},"audio_config":{"eng":"e"},"kidscore_config":{"k":1})";
    const std::string ownUrls = own + R"(,"addressables_configs_urls":["own"])";
    const std::string newUrls = own + R"(,"addressables_configs_urls":["u"])";
    // The third row shows that a document without protocols is given none and that a null
    // kidscore_config stays null. Rows with a kidscore_config of their own take two frames, or
    // three after an update; those without take three.
    const struct {
        std::string stored;
        bool afterUpdate;
        std::string running;
        int frames;
    } cases[] = {
        {R"("protocols":{"a":"1","b":"1"})", false, completed, 3},
        {R"("protocols":{"a":"1"},)" + own, false, R"("protocols":{"a":"2","c":"2"},)" + own, 2},
        {R"("audio_config":{},"kidscore_config":null)", false, R"("audio_config":{},"kidscore_config":null)", 3},
        {own, true, newUrls, 3},
        {own + R"(,"addressables_configs_urls":[])", true, newUrls, 3},
        {ownUrls, true, newUrls, 3},
        {ownUrls, false, ownUrls, 2},
    };
    for (const auto& [stored, afterUpdate, running, frames] : cases) {
        SCOPED_TRACE(stored);
        StartFrom(stored);
        const Task<> migration = service.Migrator().MigrateGeneratedConfig(afterUpdate);
        int played = 0;
        // The limit of ten ends the loop if the migration never finishes; the count then fails the
        // comparison below.
        for (; !migration.Done() && played < 10; played++) engine.Frame();
        EXPECT_EQ(played, frames);
        EXPECT_EQ(Running(), WithClient(running));
        EXPECT_EQ(RealmDatabase::LoadDefaultConfig(), WithClient(running));
    }
}

TEST_F(Configuration, TextsFollowThePackageInTheirLanguageAndWithTheDrawnExperiments) {
    const auto withTexts = [](std::string_view texts, std::string_view more) {
        return Format(R"({{"client":{{"protocols":{{}},"audio_config":{{"eng":"e"}},"kidscore_config":{{"l10n":{{{0}}}}}}}{1}}})",
                      texts, more);
    };
    // A single group with weight is certain to be drawn, so a test that is wrongly applied shows
    // in the title.
    const auto group = [](std::string_view text) {
        return Format(R"([{{"name":"a","weight":1,"cfg_client":{{"kidscore_config":{{"l10n":{{"title":"{0}"}}}}}}}}])", text);
    };
    ASSERT_TRUE(
        WriteFile(packaged / "eng-remote-config-mock.json", withTexts(R"("language":"Eng","title":"New","help":"New")", "")));
    ASSERT_TRUE(WriteFile(packaged / "default-tests-eng.json",
                          Format(R"({{"tests":[{{"name":"drawn","groups":{0}}},{{"name":"later","groups":{1}}}]}})",
                                 group("Drawn"), group("Later"))));
    // Only this test is on record. "later" must stay out, although a fresh draw would be sure to
    // apply it.
    const std::string drawn = R"(,"tests":{"drawn":"a"})";
    RealmDatabase::SaveDefaultConfig(withTexts(R"("language":"Eng","title":"Old","help":"Old","gone":"Old")", drawn));
    ASSERT_TRUE(service.LoadDefault());
    // The setting no longer agrees with the stored texts, which name Eng as their language and
    // have to follow that.
    service.Migrator().language = Language::Rus;
    EXPECT_TRUE(engine.Await(service.Migrator().MigrateGeneratedConfig(false)));
    // "title" becomes New from the package and then Drawn by the recorded group, "help" becomes
    // New, and "gone", which the package lacks, disappears.
    const std::string followed = withTexts(R"("language":"Eng","title":"Drawn","help":"New")", drawn);
    EXPECT_EQ(Running(), followed);
    EXPECT_EQ(RealmDatabase::LoadDefaultConfig(), followed);
}

TEST_F(Configuration, MigrationEndsAndChangesNothingWithoutItsSources) {
    // Nothing is stored or in force yet, and the task must still run to its end.
    EXPECT_TRUE(engine.Await(service.Migrator().MigrateGeneratedConfig(true)));
    StartFrom(R"("protocols":{"a":"1"})");
    // {"client":{broken}} is no JSON, so the steps find no built-in client to take anything from.
    Package("broken");
    EXPECT_TRUE(engine.Await(service.Migrator().MigrateGeneratedConfig(true)));
    EXPECT_THAT(reasons, ElementsAre());
    EXPECT_EQ(log.Count("AudioConfig not added in AB"), 1);
}

TEST_F(Configuration, MigrationGoesOnAfterAStepThatFails) {
    StartFrom(R"("protocols":{"a":"1"})");
    const Subscription failing = service.ConfigUpdated.Subscribe([](const SharedRemoteConfig&, const std::string& reason) {
        // The exception passes through UpdateConfig into the migration step that called it.
        if (Contains(reason, "MigrateProtocols")) throw std::runtime_error("a listener's fault");
    });
    EXPECT_TRUE(engine.Await(service.Migrator().MigrateGeneratedConfig(false)));
    EXPECT_EQ(log.Count("[ConfigMigrator.MigrateProtocols] exception! Return mock. Exception=a listener's fault"), 1);
    // Neither the stored text nor the protocols step brings this member, so a later step must have
    // run.
    EXPECT_TRUE(service.Config()->Client.KidsCoreConfig);
}

TEST_F(Configuration, MigratesTheStoredAnswer) {
    // The protocols are built from the generated configuration and the package. The "z" of an
    // outdated answer is therefore gone afterwards.
    const std::string stamp = R"("lastKnownClientVersion":"2.0.0")", protocols = R"("protocols":{"a":"2","b":"1","c":"2"})";
    const std::string withoutAudio = R"("protocols":{"a":"1","b":"1"})", withAudio = withoutAudio + R"(,"audio_config":{})";
    // In the second row the stamp already matches, and the answer keeps even the blank after its
    // colon. In the last two the generated text has no audio: an answer without audio is given the
    // packaged one, while one with an empty object keeps that.
    const struct {
        std::string generated, answer, migrated;
    } cases[] = {
        {withAudio, R"("protocols":{"z":"9"},"lastKnownClientVersion":"1.0.0")", protocols + "," + stamp},
        {withAudio, R"("protocols": {"z":"9"},)" + stamp, R"("protocols": {"z":"9"},)" + stamp},
        {withoutAudio, "", R"("audio_config":{"eng":"e"},)" + protocols + "," + stamp},
        {withoutAudio, R"("audio_config":{})", R"("audio_config":{},)" + protocols + "," + stamp},
    };
    for (const auto& [generated, answer, migrated] : cases) {
        StartFrom(generated);
        RealmDatabase::SaveAbTest(WithClient(answer));
        service.Migrator().MigrateStoredAnswer();
        EXPECT_EQ(RealmDatabase::GetAbTest(), WithClient(migrated));
        // Holds for the last two rows as well, so migrating the answer also completes the stored
        // generated configuration.
        EXPECT_TRUE(Contains(*RealmDatabase::LoadDefaultConfig(), "audio_config"));
    }
}

TEST_F(Configuration, AFailedMigrationAnswersWithTheMockAndStoresNothing) {
    StartFrom(R"("x":1)");
    const MigratedConfig migrated = service.Migrator().MigratePersistedConfig("no JSON");
    EXPECT_EQ(migrated.version, "mock");
    EXPECT_EQ(migrated.config, WithClient(R"("x":1)"));

    // Readable JSON, but with no client to migrate. Storing the mock would put the generated
    // configuration in the answer's place.
    const char withoutClient[] = R"({"tests":{"t":"a"}})";
    RealmDatabase::SaveAbTest(withoutClient);
    service.Migrator().MigrateStoredAnswer();
    EXPECT_EQ(RealmDatabase::GetAbTest(), withoutClient);
}
