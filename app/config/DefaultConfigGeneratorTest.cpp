/*
 * Checks generation with the packaged texts and with small ones written here, then the weighted
 * draw and the placing of hosts. Where exact JSON is expected, the groups leave the draw a single
 * outcome, so chance plays no part; one test samples the random draw itself and allows a margin.
 */
#include "app/config/DefaultConfigGenerator.h"
#include "app/config/LocalExperiments.h"
#include "app/config/RemoteConfig.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;

TEST(DefaultConfigGenerator, ThePackagedTextsGiveAllThatStartUpNeeds) {
    for (const auto& [language, january] : {std::pair(Language::Rus, "Январь"), {Language::Eng, "January"}}) {
        common::LogRecorder log;
        const RemoteConfig config =
            *RemoteConfig::CreateFromString(DefaultConfigGenerator::GenerateDefaultConfig(language).value());
        for (const char* scheme : {"main-cdn", "squidex-assets", "sounds-storage"})
            EXPECT_EQ(config.Client.Protocols.at(scheme), "http://" + std::string(scheme) + ".localhost:8470");
        EXPECT_TRUE(config.Client.LocalizedAudio->contains(ToLower(NameOf(language))));
        EXPECT_EQ(config.Client.KidsCoreConfig.value()["l10n"]["birthdate"]["months"].Items().at(0), january);
        EXPECT_FALSE(config.Client.AddressablesConfigsUrls.empty());
        EXPECT_FALSE(config.Tests.empty());
        // A skipped test would log an error, so an empty log shows that the packaged ones could be
        // used.
        EXPECT_THAT(log.Lines(), testing::IsEmpty());
    }
}

TEST(DefaultConfigGenerator, AppliesTestsInOrderAndSkipsThoseThatFail) {
    common::LogRecorder log;
    // "first" and "last" take effect: x goes from 0 to 1 to 2, and the list grows from [0] to
    // [0,1] to [0,1,2]. The member "no" marks settings that must not arrive.
    const auto generated =
        DefaultConfigGenerator::ApplyTestsToConfig(R"({"client":{"x":0,"list":[0]},"tests":{"old":"a"}})", R"({"tests":[
        {"name":"first","groups":[{"name":"never","weight":0},{"name":"a","weight":1,"cfg_client":{"x":1,"list":[1]}}]},
        {"name":"other platform","filters":{"payment_platform":["ios",null]},"groups":[{"name":"a","weight":1,"cfg_client":{"no":1}}]},
        {"name":"no weight","groups":[{"name":"a","weight":0}]},
        {"name":"ill-typed","groups":7},
        {"name":"breaks the client","groups":[{"name":"a","weight":1,"cfg_client":{"no":1,"protocols":3}}]},
        {"name":"first","groups":[{"name":"again","weight":1,"cfg_client":{"no":1}}]},
        {"name":"last","filters":{"payment_platform":["ANDROID"]},"groups":[{"name":"b","weight":2,"cfg_client":{"x":2,"list":[2,1]}}]}]})");
    EXPECT_EQ(Json::Parse(generated.value())->Compact(), R"({"client":{"x":2,"list":[0,1,2]},"tests":{"first":"a","last":"b"}})");
    // The four are "no weight", "ill-typed", "breaks the client" and the second "first". The test
    // for another platform is left out without a message.
    EXPECT_EQ(log.Count("is skipped"), 4);
}

TEST(DefaultConfigGenerator, GivesNothingForUnreadableTexts) {
    const char config[] = R"({"client":{}})", tests[] = R"({"tests":[]})";
    EXPECT_EQ(Json::Parse(DefaultConfigGenerator::ApplyTestsToConfig(config, tests).value())->Compact(),
              R"({"client":{},"tests":{}})");
    // In turn: no JSON, no client, tests that are no list, and resources without the packaged
    // texts.
    EXPECT_FALSE(DefaultConfigGenerator::ApplyTestsToConfig("{", tests));
    EXPECT_FALSE(DefaultConfigGenerator::ApplyTestsToConfig("{}", tests));
    EXPECT_FALSE(DefaultConfigGenerator::ApplyTestsToConfig(config, R"({"tests":{}})"));
    EXPECT_FALSE(DefaultConfigGenerator::GenerateDefaultConfig(Language::Rus, Resources()));
}

TEST(LocalExperiments, GroupsAreDrawnByWeight) {
    const experiments::Test test{.groups = {{"none", 0}, {"one", 1}, {"three", 3}, {"none", 0}}};
    // The weights add up to 4: draws below 1 fall to "one", the rest to "three". A draw of 4
    // itself must still give "three" and not the weightless group behind it.
    for (const auto& [draw, name] : {std::pair(0.f, "one"), {0.99f, "one"}, {1.f, "three"}, {3.99f, "three"}, {4.f, "three"}})
        EXPECT_EQ(experiments::GroupAt(test, draw)->name, name) << draw;

    int ones = 0;
    for (int draw = 0; draw < 4000; draw++) ones += experiments::GetRandomGroup(test)->name == "one";
    // A quarter of 4000 draws is 1000. The standard deviation is about 27, so a margin of 150 is
    // hardly ever missed by chance.
    EXPECT_NEAR(ones, 1000, 150);
}

TEST(DefaultConfigGenerator, TheHostsOfAnotherClusterAreItsSubdomains) {
    EXPECT_EQ(ResourcesUtils::WithHosts(R"({"a":"{cdn.cluster}/x","b":"{cluster}/y"})", "https://kids.test"),
              R"({"a":"https://cdn.kids.test/x","b":"https://kids.test/y"})");
}
