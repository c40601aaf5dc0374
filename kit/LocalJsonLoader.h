// Records from a game's packaged JSON files. A missing or wrong file is a mistake of ours, so these throw.
#pragma once
#include "common/Exception.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"

namespace kit::LocalJsonLoader {

template <class T> T LoadFromAsset(std::string_view text) {
    auto record = engine::FromJsonText<T>(text);
    if (!record) throw common::Exception("JsonException", record.Why());
    return std::move(*record);
}

template <class T> T LoadFromResource(const engine::Resources& resources, const std::string& resourcePath) {
    if (resourcePath.empty()) throw common::ArgumentNullException("resourcePath");
    const auto text = resources.Text(resourcePath);
    if (!text) throw common::ArgumentException("There is no resource " + resourcePath);
    return LoadFromAsset<T>(*text);
}

}
