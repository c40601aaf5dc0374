// Texts by key in the current language, and the host's expressions inside them.
#pragma once
#include "engine/storage/Json.h"

namespace common {

class ILocalizer {
public:
    virtual ~ILocalizer() = default;
    virtual std::string Localize(const std::string& key) = 0;
    // A value that is more than a text, to be read with FromJson; null where the localizer holds none.
    virtual engine::Json LocalizeValue(const std::string& /*key*/) { return {}; }
};

class IExpressionReplacer {
public:
    virtual ~IExpressionReplacer() = default;
    virtual std::string ReplaceExpressions(const std::string& text) = 0;
};

}
