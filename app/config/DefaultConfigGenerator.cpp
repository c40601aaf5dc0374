/*
 * Builds the default configuration as text. GenerateDefaultConfig fetches the built-in
 * configuration and the local tests; ApplyTestsToConfig lays one group's settings per applicable
 * test over the client, in list order, and records the groups under "tests". An unreadable text
 * ends the run with none, while a test that fails is logged and passed over.
 */
#include "app/config/DefaultConfigGenerator.h"
#include "app/config/ClientConfig.h"
#include "app/config/LocalExperiments.h"
#include "common/log/Assert.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app::DefaultConfigGenerator {

namespace {

std::nullopt_t CannotGenerate(const std::string& why) {
    DebugTarv::LogError(DebugTag::Critical,
                        "[DefaultConfigGenerator.ApplyTestsToConfig] can't generate config. Exception caught: " + why);
    return std::nullopt;
}

// A test that fails changes nothing.
Result<> ApplyTest(const Json& record, Json& client, Json& drawn, const Json* drawnBefore) {
    const Result<experiments::Test> test = FromJson<experiments::Test>(record);
    if (!test) return Failure{test.Why()};
    // Another platform's test is no failure: the empty result counts as success, so nothing is
    // logged.
    if (!experiments::CanApply(test->filters, ApplicationHelper::GetOsType())) return {};
    if (drawn.FindExact(test->name)) return Failure{"its name is taken"};
    // With earlier groups given, a test they do not name is left out quietly, too.
    if (drawnBefore && !drawnBefore->FindExact(test->name)) return {};
    const experiments::Group* group =
        drawnBefore ? experiments::GroupNamed(*test, (*drawnBefore)[test->name].AsText()) : experiments::GetRandomGroup(*test);
    // Reached when no group has weight, or when the recorded group is no longer in the test.
    if (!group) return Failure{"there is no group to draw"};

    // Tried on a copy: with "protocols":3 the typed read below fails, and the client stays as it
    // was.
    Json merged = client;
    merged.Merge(group->cfg_client);
    if (const Result<ClientConfig> read = FromJson<ClientConfig>(merged); !read) return Failure{read.Why()};
    client = std::move(merged);
    drawn.Set(test->name, group->name);
    return {};
}

}

std::optional<std::string> GenerateDefaultConfig(Language language, const Resources& resources, const Json* drawnBefore) {
    const Result<std::string> config = ResourcesUtils::LoadBuildInConfig(language, resources);
    if (!config) return CannotGenerate(config.Why());
    const Result<std::string> tests = ResourcesUtils::LoadBuildInTests(language, resources);
    if (!tests) return CannotGenerate(tests.Why());
    return ApplyTestsToConfig(*config, *tests, drawnBefore);
}

std::optional<std::string> ApplyTestsToConfig(std::string_view configJson, std::string_view testsJson, const Json* drawnBefore) {
    Assert::IsNotNullOrEmpty(configJson);
    Assert::IsNotNullOrEmpty(testsJson);
    Result<Json> config = Json::Parse(configJson);
    if (!config) return CannotGenerate(config.Why());
    Json* client = config->Find("client");
    if (!client || !client->IsObject()) return CannotGenerate("the config has no client");
    const Result<Json> tests = Json::Parse(testsJson);
    if (!tests) return CannotGenerate(tests.Why());
    if (!(*tests)["tests"].IsList()) return CannotGenerate("there is no list of tests");

    // Starts empty and serves as the list of names taken: the second of two tests with one name is
    // refused if the first was applied.
    Json drawn = Json::Members{};
    for (const Json& test : (*tests)["tests"].Items()) {
        if (const Result<> applied = ApplyTest(test, *client, drawn, drawnBefore); !applied)
            DebugTarv::LogErrorFormat(DebugTag::Client, "[DefaultConfigGenerator.ApplyTestsToConfig] test {0} is skipped: {1}",
                                      test["name"], applied.Why());
    }
    // Replaces whatever "tests" the built-in configuration brought along.
    config->Set("tests", std::move(drawn));
    return config->Indented();
}

}
