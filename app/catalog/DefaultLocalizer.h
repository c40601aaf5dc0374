// Texts from a plain JSON object, whose keys are paths into it: "menu.title".
// Only its test uses it today.
#pragma once
#include "common/services/ILocalizer.h"
#include "engine/base/Log.h"

namespace app::catalog {

class DefaultLocalizer : public common::ILocalizer {
public:
    void SetConfig(engine::Json config) { _config = std::move(config); }

    // The key itself, if no text is there.
    std::string Localize(const std::string& key) override {
        const engine::Json value = LocalizeValue(key);
        if (!_config.IsObject() || value.IsObject() || value.IsList()) {
            engine::LogWarning("Localize(\"" + key + "\"): type mismatch or key not found. \"expected a text\"");
            return key;
        }
        return value.IsNull() ? key : value.Plain();
    }
    engine::Json LocalizeValue(const std::string& key) override {
        const engine::Json* value = _config.FindPath(key);
        return value ? *value : engine::Json();
    }

private:
    engine::Json _config;
};

}
