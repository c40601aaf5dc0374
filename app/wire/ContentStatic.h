// The wrapper in which a game's static configuration travels.
// Nothing that the app runs uses it today.
#pragma once
#include "app/wire/ApiJson.h"
#include "app/wire/ContentType.h"

namespace app {

struct ContentStaticMetadata {
    ContentType Type{};
    std::optional<std::string> Preview;
    void Describe(engine::JsonMembers& members) {
        members("Type", Type);
        members("Preview", Preview);
    }
};

template <class T> struct ContentStatic {
    // Reads the configuration from its JSON text, by the API's rules.
    static engine::Result<ContentStatic> Create(ContentStaticMetadata metadata, std::string_view value) {
        auto configuration = engine::FromJsonText<std::optional<T>>(value, JsonSerializerSettings);
        if (!configuration) return engine::Failure{configuration.Why()};
        return ContentStatic{std::move(metadata), std::move(*configuration)};
    }

    std::optional<ContentStaticMetadata> Metadata;
    std::optional<T> Configuration;
    void Describe(engine::JsonMembers& members) {
        members("Metadata", Metadata);
        members("Configuration", Configuration);
    }
};

}
