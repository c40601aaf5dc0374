// The saved progress of the catalog's items, each a text that only its game understands.
#pragma once
#include "engine/flow/Task.h"
#include <optional>
#include <string>

namespace common {

class IProgressProviderWrapper {
public:
    virtual ~IProgressProviderWrapper() = default;
    // Empty if nothing is stored. None if nobody can tell: the device has no copy, and the server was silent.
    virtual engine::Task<std::optional<std::string>> LoadProgress(std::string itemId) = 0;
    // The device's copy, at once. None if it has none, or keeps none apart from what LoadProgress gives.
    virtual std::optional<std::string> StoredProgress(const std::string& /*itemId*/) const { return std::nullopt; }
    virtual void SaveProgress(const std::string& itemId, const std::string& progress) = 0;
};

}
