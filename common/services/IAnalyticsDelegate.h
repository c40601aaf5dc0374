// Where a service or a widget reports its analytics events, without knowing who receives them.
#pragma once
#include "engine/storage/Json.h"

namespace common {

// Names and values, in order: {{"screen", "catalog"}, {"tile", 3}}.
using EventParameters = engine::Json::Members;

class IAnalyticsDelegate {
public:
    virtual ~IAnalyticsDelegate() = default;
    virtual void LogEvent(const std::string& eventName, const EventParameters& parameters = {}) = 0;
};

}
