/*
 * Turns the flags text of a user's experiments into a set that can be asked by name. CreateFrom
 * parses the text and gives an empty set when it is absent or broken, so its caller sees no error,
 * only the log does. SetFeatureFlags then makes a set the current one, and IsFeatureEnabled reads
 * from that.
 */
#include "app/config/FeatureFlagsService.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

FeatureFlagsData FeatureFlagsData::CreateFrom(const std::optional<UserInfoResponseV2Experiments>& experiments) {
    if (!experiments || IsNullOrEmpty(experiments->Flags)) {
        Log("FeatureFlagsData.CreateFrom Failed to create feature flags: "
            "serverUserExperiments or serverUserExperiments.Flags is null");
        return {};
    }
    const Result<Json::Members> flags = FromJsonText<Json::Members>(*experiments->Flags);
    if (!flags) {
        LogError("FeatureFlagsData.CreateFrom Failed to create feature flags data from server user experiments: " + flags.Why());
        return {};
    }
    FeatureFlagsData data{.Flags = *flags};
    // A test without an id is kept with an empty text, so its bucket is not lost.
    if (experiments->TestIds)
        for (const auto& test : *experiments->TestIds) data.TestIds.push_back({test.TestId.value_or(""), test.BucketId});
    return data;
}

std::string FeatureFlagsData::ToString() const {
    return Json(Json::Members{{"Flags", Flags}}).Compact();
}

void FeatureFlagsService::SetFeatureFlags(std::optional<FeatureFlagsData> data) {
    current = data.value_or(FeatureFlagsData());
    // No set at all is an error and sends no event; an empty set is sent as {"Flags":{}}.
    if (!data) LogError("Feature flags data is null");
    else if (analytics) analytics->LogEvent("FeatureFlagsSet", {{"Data", current.ToString()}});
}

bool FeatureFlagsService::IsFeatureEnabled(std::string_view name) const {
    // Upper and lower case count, and an unknown name gives a null pointer, which means off.
    const Json* flag = current.Flags.FindExact(name);
    return flag && flag->AsBool();
}

}
