// The features that the back end has switched on for this user. Nothing is stored: all are off until it has answered.
#pragma once
#include "app/wire/UserModels.h"
#include "common/services/IAnalyticsDelegate.h"

namespace app {

struct TestIdData {
    std::string TestId;
    std::int64_t BucketId = 0;
};

struct FeatureFlagsData {
    // Empty if there are no flags, or they cannot be read.
    static FeatureFlagsData CreateFrom(const std::optional<UserInfoResponseV2Experiments>& experiments);
    // {"Flags":{…}}
    std::string ToString() const;

    engine::Json Flags = engine::Json::Members{};
    std::vector<TestIdData> TestIds;
};

class FeatureFlagsService {
public:
    explicit FeatureFlagsService(common::IAnalyticsDelegate* analytics = nullptr) : analytics(analytics) {}

    // Replaces the whole set; none clears it.
    void SetFeatureFlags(std::optional<FeatureFlagsData> data);
    // Only for the JSON value true, not for "true" or 1.
    bool IsFeatureEnabled(std::string_view name) const;

private:
    common::IAnalyticsDelegate* analytics;
    FeatureFlagsData current;
};

}
