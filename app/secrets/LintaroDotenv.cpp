/*
 * Parses the switches into a map and answers lookups from it. Get and the shorter IsSet share the
 * one map that Env keeps, while the longer IsSet takes any map.
 */
#include "app/secrets/LintaroDotenv.h"
#include "common/files/SystemUtils.h"
#include "engine/base/Strings.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace app::LintaroDotenv {

Values ReadDotenv() {
    const std::string text = common::SystemUtils::TryReadFileText(DataFolder() / ".env").value_or("");
    Values values;
    for (const std::string& line : Split(Replace(text, "\r\n", "\n"), "\n")) {
        const std::size_t equals = line.find('=');
        // Only the first "=" divides: "A=b=c" gives the key "A" and the value "b=c".
        if (equals != line.npos) values[line.substr(0, equals)] = line.substr(equals + 1);
    }
    return values;
}

const Values& Env() {
    // Filled on the first call, so later edits of the file are not seen.
    static const Values values = ReadDotenv();
    return values;
}

std::string Get(const std::string& key) {
    return Env().contains(key) ? Env().at(key) : "";
}

bool IsSet(const std::string& key, bool otherwise) {
    return IsSet(Env(), key, otherwise);
}

bool IsSet(const Values& values, const std::string& key, bool otherwise) {
    return values.contains(key) ? AsBool(values.at(key)) : otherwise;
}

bool AsBool(std::string_view text) {
    // Words such as "no" or "off" therefore count as true.
    return !IsBlank(text) && text != "0" && !EqualsIgnoringCase(text, "false");
}

}
