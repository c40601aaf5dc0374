// Answers of the account API as one line for a developer. It looks like JSON, but nothing is escaped.
// Only their test uses them today.
#pragma once
#include "app/wire/AccountRecords.h"
#include "app/wire/ClientRecords.h"
#include "engine/base/Strings.h"

namespace app::DebugExtensions {

// In quotes; null if it is absent or blank.
std::string ToDebugString(const std::optional<std::string>& text);
std::string ToDebugString(const std::optional<ClientVersionResponse>& answer);
std::string ToDebugString(const std::optional<UserParentViewResponse>& parent);
std::string ToDebugString(const std::optional<UserChildParentViewResponse>& child);

template <class Map>
    requires requires { typename Map::mapped_type; }
std::string ToDebugString(const Map& map) {
    std::vector<std::string> entries;
    for (const auto& [key, value] : map) entries.push_back(engine::Format(R"("{0}": "{1}")", key, value));
    return "{" + engine::Join(entries, ",") + "}";
}

}
