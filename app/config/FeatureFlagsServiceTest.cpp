/*
 * Checks which flag values switch a feature on, and what is left after bad data. The flags go in
 * as JSON text through CreateFrom, and a fake analytics delegate keeps each event as one line for
 * comparison.
 */
#include "app/config/FeatureFlagsService.h"
#include "engine/base/TestLog.h"
#include <gmock/gmock.h>

using namespace app;

namespace {

struct Analytics : common::IAnalyticsDelegate {
    void LogEvent(const std::string& name, const common::EventParameters& parameters) override {
        events.push_back(name + " " + engine::Json(parameters)["Data"].AsText());
    }
    std::vector<std::string> events;
};

FeatureFlagsData From(std::string flags) {
    return FeatureFlagsData::CreateFrom(UserInfoResponseV2Experiments{.Flags = flags});
}

}

TEST(FeatureFlagsService, OnlyTheValueTrueSwitchesAFeatureOn) {
    FeatureFlagsService service;
    service.SetFeatureFlags(From(R"({"on":true,"off":false,"text":"true","number":1,"null":null})"));
    EXPECT_TRUE(service.IsFeatureEnabled("on"));
    for (const char* name : {"ON", "off", "text", "number", "null", "absent"})
        EXPECT_FALSE(service.IsFeatureEnabled(name)) << name;
}

TEST(FeatureFlagsService, UnreadableOrMissingDataClearsTheFlags) {
    engine::TestLog log;
    Analytics analytics;
    FeatureFlagsService service(&analytics);
    // The broken text becomes an empty set, while the second entry is no set at all. Both must
    // remove the flag that was switched on just before.
    for (const auto& data : {std::optional(From("{on")), std::optional<FeatureFlagsData>()}) {
        service.SetFeatureFlags(From(R"({"on":true})"));
        service.SetFeatureFlags(data);
        EXPECT_FALSE(service.IsFeatureEnabled("on"));
    }
    // Four calls give three events: good, empty for the broken text, and good again. The last call
    // has no set and sends nothing.
    const char on[] = R"(FeatureFlagsSet {"Flags":{"on":true}})";
    EXPECT_THAT(analytics.events, testing::ElementsAre(on, R"(FeatureFlagsSet {"Flags":{}})", on));
}
