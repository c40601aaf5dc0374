// How short of memory the device is. It is watched only in front of a person; tests call Report.
#pragma once
#include "engine/base/Names.h"
#include "engine/scene/Scope.h"

namespace engine {

NAMED_ENUM(MemoryUsage, Unknown, Low, Medium, High, Critical);

// From the text of /proc/meminfo.
MemoryUsage MemoryUsageIn(std::string_view memoryInfo);

class MemoryPressure : public System {
public:
    explicit MemoryPressure(Scope& scope);

    Event<MemoryUsage> changed;
    void Report(MemoryUsage now);

private:
    Task<> Watch();

    MemoryUsage level = MemoryUsage::Unknown;
};

}
