// Puts this device into one group of each test that a remote document lists, keeps it there, and gives the groups' tags.
// It is apart from the experiments of the remote configuration. No feature asks for it today, only its test. Main thread only.
#pragma once
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include "engine/storage/JsonRecord.h"

namespace app::ABTesting {

using Tags = std::vector<std::string>;

struct Config {
    struct GroupInfo {
        std::string Name;
        float Weight = 0;
        ABTesting::Tags Tags;
        void Describe(engine::JsonMembers& members);
    };
    struct CancelledInfo {
        std::string Group; // to which everybody moves
        void Describe(engine::JsonMembers& members) { members("Group", Group); }
    };
    struct Test {
        // By weight; none if no group has any.
        const GroupInfo* GetRandomGroup() const;

        std::string Name;
        std::vector<GroupInfo> Groups;
        std::optional<CancelledInfo> Cancelled;
        void Describe(engine::JsonMembers& members);
    };

    std::vector<std::optional<Test>> Tests;
    void Describe(engine::JsonMembers& members) { members("Tests", Tests); }
};

struct UserTestsInfo {
    struct TestInfo {
        std::string Name, Group;
        void Describe(engine::JsonMembers& members);
    };
    static constexpr char PrefsName[] = "ABTesting_UserTestsInfo";

    static UserTestsInfo LoadFromPrefs();
    void SaveToPrefs() const;
    void UpdateFrom(const Config& config);
    // The first of its tags that is among these.
    std::optional<std::string> GetCurrentTag(const ABTesting::Tags& among) const;

    std::vector<TestInfo> Tests;
    ABTesting::Tags Tags;
    void Describe(engine::JsonMembers& members);
};

namespace SupportedTags {
inline const Tags AppleIdLogin{"enable_appleid_button_only", "enable_default_button_only", "enable_appleid_and_default_buttons",
                               "enable_passcode"};
inline const Tags StartFunnel{"enable_client_funnel", "enable_webview_funnel_v1", "enable_webview_funnel_v2"};
inline const Tags& AllTags = AppleIdLogin;
}

class ABTestingController : public engine::Owner {
public:
    // On the cluster host of the admin settings.
    static std::string UsualAddress();
    explicit ABTestingController(const std::string& testsConfigUrl = UsualAddress());

    engine::Event<const UserTestsInfo&> UserInfoUpdated;
    engine::Event<bool> ConfigLoaded;
    engine::Event<const Tags&> UnsupportedTagsDetected;

    const UserTestsInfo& User() const { return user; }
    // All callers share one fetch, even one that failed.
    engine::Task<> LoadConfigAndUpdateUser();
    engine::Task<> ForceLoadConfigAndUpdateUser();

private:
    engine::Task<> Load();
    engine::Task<std::optional<Config>> Fetch();
    void Apply(const Config& config);

    const std::string url;
    UserTestsInfo user = UserTestsInfo::LoadFromPrefs();
    std::optional<engine::Task<>> loading;
};

}
