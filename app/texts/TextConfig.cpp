/*
 * Converts a text table from and to a flat JSON object. Reading is all or nothing: one nested
 * object or list makes the whole table count as none, instead of leaving a gap.
 */
#include "app/texts/TextConfig.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app {

std::optional<TextConfig> ReadTextConfig(std::string_view json) {
    const Result<Json> parsed = Json::Parse(json);
    if (!parsed || !parsed->IsObject()) return std::nullopt;
    TextConfig table;
    for (const auto& [key, text] : parsed->Entries()) {
        if (text.IsObject() || text.IsList()) return std::nullopt;
        table[key] = text.Plain();
    }
    return table;
}

std::string WriteTextConfig(const TextConfig& table) {
    return Json(Json::Members(table.begin(), table.end())).Compact();
}

}
