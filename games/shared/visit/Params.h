// What a tile tells its game in the list "params": [{ "name": "type", "value": { "text": "addition" } }].
#pragma once
#include "kit/InitializeDto.h"

namespace shared {

// The first entry of that name; null if there is none.
inline engine::Json ParamNamed(const engine::Json& gameParams, std::string_view name) {
    for (const engine::Json& entry : gameParams["params"].Items())
        if (entry["name"].AsText() == name) return entry;
    return {};
}

// Empty if there is none.
inline std::string ParamText(const kit::InitializeDto& record, std::string_view name) {
    return record.webgame ? ParamNamed(record.webgame->gameParams, name)["value"]["text"].AsText() : "";
}

}
