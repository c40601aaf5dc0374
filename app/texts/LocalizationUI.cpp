/*
 * Holds the one table that the screens' texts come from: SetData replaces it, and the other
 * functions look keys up in it.
 */
#include "app/texts/LocalizationUI.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app::LocalizationUI {

static TextConfig data;

void SetData(std::optional<TextConfig> textConfig) {
    // None becomes an empty table, so nothing of the former one stays.
    data = std::move(textConfig).value_or(TextConfig{});
}

std::string GetText(const std::string& key) {
    if (const auto found = data.find(key); found != data.end()) return found->second;
    DebugTarv::LogError(DebugTag::Localization, "TextDatabase doesn't contain key " + key);
    return {};
}

bool HasKey(const std::string& key) {
    return data.contains(key);
}

}
