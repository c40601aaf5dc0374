// JSON texts into records, for callers that carry on without them: a failure is logged as Critical and gives none.
#pragma once
#include "common/files/SystemUtils.h"
#include "engine/storage/JsonRecord.h"
#include <source_location>

namespace common::JsonUtilities {

// Missing, null or the empty text.
bool IsTokenNullOrEmpty(const engine::Json* token);

void LogNotConverted(const std::type_info& type, std::string_view json, const std::source_location& where);
void LogNotDeserialized(const std::type_info& type, const std::string& why, const std::source_location& where);
// Null for a missing member or no keys; fails at a value on the way that is no object.
engine::Result<engine::Json> FollowKeys(const engine::Json& object, const std::vector<std::string>& keys);

// A failure's log line holds the whole text: nothing secret goes through here.
template <class T>
std::optional<T> ConvertFromJson(std::string_view json, std::source_location where = std::source_location::current()) {
    engine::Result<T> value = engine::FromJsonText<T>(json);
    if (value) return std::move(*value);
    LogNotConverted(typeid(T), json, where);
    return std::nullopt;
}

template <class T>
std::optional<T> DeserializeTo(std::optional<std::string_view> json,
                               std::source_location where = std::source_location::current()) {
    engine::Result<T> value = json ? engine::FromJsonText<T>(*json) : engine::Failure{"There is no text."};
    if (value) return std::move(*value);
    LogNotDeserialized(typeid(T), value.Why(), where);
    return std::nullopt;
}

template <class T> engine::Task<std::optional<T>> LoadJsonFile(std::string filePath) {
    co_return DeserializeTo<T>(co_await SystemUtils::TryReadFileTextAsync(filePath));
}

// The value at the end of the keys; T's empty value if a member is missing or null.
template <class T> engine::Result<T> GetValueFromJObject(const engine::Json& object, const std::vector<std::string>& keys) {
    const engine::Result<engine::Json> found = FollowKeys(object, keys);
    if (!found) return engine::Failure{found.Why()};
    return found->IsNull() ? engine::Result<T>(T{}) : engine::FromJson<T>(*found);
}

}
