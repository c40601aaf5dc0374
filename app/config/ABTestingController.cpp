/*
 * Fetches the list of tests, puts the user into one group of each and tells listeners which tags
 * follow from that. Groups once given are kept in the preferences, so a user stays in the same
 * group from run to run. A load goes through Fetch and Apply, and ConfigLoaded is raised at the
 * end whether it worked or not.
 */
#include "app/config/ABTestingController.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"
#include "engine/base/Random.h"
#include "engine/network/Http.h"
#include "engine/storage/Preferences.h"
#include <algorithm>

using namespace engine;
using namespace common;

namespace app::ABTesting {

static void Warn(std::string_view text) {
    DebugTarv::LogWarning(DebugTag::ABTesting, text);
}

void Config::GroupInfo::Describe(JsonMembers& members) {
    members("Name", Name);
    members("Weight", Weight);
    members("Tags", Tags);
}

void Config::Test::Describe(JsonMembers& members) {
    members("Name", Name);
    members("Groups", Groups);
    members("Cancelled", Cancelled);
}

// Draws by weight in one pass: each group replaces the earlier choice with the chance of its
// weight in the sum so far. With weights 1 and 3 the first is taken at once and then replaced in 3
// of 4 cases. Groups without a positive weight are passed over; if there is no other, the result
// is null.
const Config::GroupInfo* Config::Test::GetRandomGroup() const {
    const GroupInfo* chosen = nullptr;
    float sum = 0;
    for (const GroupInfo& group : Groups)
        if (group.Weight > 0 && Random(0, sum += group.Weight) <= group.Weight) chosen = &group;
    return chosen;
}

void UserTestsInfo::TestInfo::Describe(JsonMembers& members) {
    members("Name", Name);
    members("Group", Group);
}

void UserTestsInfo::Describe(JsonMembers& members) {
    members("Tests", Tests);
    members("Tags", Tags);
}

UserTestsInfo UserTestsInfo::LoadFromPrefs() {
    const std::string text = Preferences::GetString(PrefsName);
    // Nothing stored counts as an empty object, so a first run logs no error. Unreadable text is
    // logged and also gives an empty result.
    const auto stored = FromJsonText<UserTestsInfo>(text.empty() ? "{}" : text);
    if (!stored)
        DebugTarv::LogError(DebugTag::ABTesting, "UserTestsInfo.LoadFromPrefs deserialization exception: " + stored.Why());
    return stored.Or({});
}

void UserTestsInfo::SaveToPrefs() const {
    Preferences::SetString(PrefsName, ToJsonText(*this));
}

// Rebuilds the list from the configuration, so tests that are no longer in it are dropped. A
// cancelled test forces its group on everyone, otherwise an earlier group is kept, and only a new
// test draws one. A test with no group to draw is left out.
void UserTestsInfo::UpdateFrom(const Config& config) {
    const std::vector<TestInfo> before = std::exchange(Tests, {});
    Tags.clear();
    for (const auto& test : config.Tests) {
        if (!test) continue;
        std::string group;
        if (test->Cancelled) group = test->Cancelled->Group;
        else if (const auto kept = std::ranges::find(before, test->Name, &TestInfo::Name); kept != before.end())
            group = kept->Group;
        else if (const Config::GroupInfo* drawn = test->GetRandomGroup()) group = drawn->Name;
        else continue;
        Tests.push_back({test->Name, group});
        // Tags come from the present configuration. A kept group that it no longer lists stays in
        // Tests but brings no tags.
        if (const auto own = std::ranges::find(test->Groups, group, &Config::GroupInfo::Name); own != test->Groups.end())
            Tags.insert(Tags.end(), own->Tags.begin(), own->Tags.end());
    }
}

std::optional<std::string> UserTestsInfo::GetCurrentTag(const ABTesting::Tags& among) const {
    // If several match, the order of the user's own tags decides, not that of the argument.
    const auto found = std::ranges::find_first_of(Tags, among);
    return found == Tags.end() ? std::nullopt : std::optional(*found);
}

std::string ABTestingController::UsualAddress() {
    return AdminData::Instance().ClusterHost() + "/config/abtest/v1.json";
}

// The number is drawn once per controller, so a forced reload asks for the same address.
ABTestingController::ABTestingController(const std::string& testsConfigUrl)
    : url(Format("{0}?r={1}", testsConfigUrl, RandomInteger(0, 10'000'000))) {}

Task<> ABTestingController::LoadConfigAndUpdateUser() {
    // Later callers get the task already stored, running or finished, so this starts at most one
    // load.
    return loading ? *loading : ForceLoadConfigAndUpdateUser();
}

Task<> ABTestingController::ForceLoadConfigAndUpdateUser() {
    // Replaces the stored task, so later callers of LoadConfigAndUpdateUser wait for this newer
    // load.
    return loading.emplace(Load());
}

Task<> ABTestingController::Load() {
    const std::optional<Config> config = co_await Fetch();
    // On failure the user's stored groups and tags stay untouched.
    if (config) Apply(*config);
    else Warn("ABTestingController can't load config, can't update user tests info.");
    ConfigLoaded.Raise(config.has_value());
}

Task<std::optional<Config>> ABTestingController::Fetch() {
    const HttpResponse answer = co_await SendHttpAsync({.url = url, .timeout = 30});
    if (!answer.Succeeded()) {
        Warn(Format("ABTesting.ConfigLoader: LoadConfig {0} error {1}", answer.Arrived() ? "http" : "network", answer.Error()));
        Warn("ABTesting.ConfigLoader can't load config from " + url);
        co_return std::nullopt;
    }
    const Result<Config> config = FromJsonText<Config>(answer.body);
    if (config) co_return *config;
    Warn("ABTesting.ConfigLoader deserialization exception: " + config.Why());
    co_return std::nullopt;
}

void ABTestingController::Apply(const Config& config) {
    user.UpdateFrom(config);
    // Saved before the events, so listeners find the preferences up to date.
    user.SaveToPrefs();
    UserInfoUpdated.Raise(user);
    // A copy is thinned out, because the user's own list must keep the unsupported tags as well.
    Tags unsupported = user.Tags;
    std::erase_if(unsupported, [](const std::string& tag) { return std::ranges::count(SupportedTags::AllTags, tag) > 0; });
    if (!unsupported.empty()) UnsupportedTagsDetected.Raise(unsupported);
}

}
