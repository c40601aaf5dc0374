/*
 * Turns the words of the command line into Options. Parse walks through them, deals with the lone
 * --print itself and hands every other name to Set together with the word behind it. The first
 * mistake ends the walk with a Failure that tells the reason.
 */
#include "tools/programs/config/Options.h"
#include "common/collections/Enumerations.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace config_tool {

namespace {

Result<> Set(Options& options, const std::string& name, const std::string& value) {
    if (name == "--data") {
        options.data = std::filesystem::absolute(value);
    } else if (name == "--version") {
        options.version = value;
    } else if (name == "--language") {
        const auto language = common::EnumConverter::TryConvertStringToEnum<app::Language>(value);
        if (!language) return Failure{"There is no language " + value};
        // Replaces the whole list, so of several --language options the last one counts.
        options.languages = {*language};
    } else if (name == "--answer") {
        const Result<std::string> text = ReadFile(value);
        if (!text) return Failure{text.Why()};
        options.answer = *text;
    } else {
        return Failure{"There is no option " + name};
    }
    return {};
}

}

Result<Options> Options::Parse(const std::vector<std::string>& arguments) {
    Options options;
    for (std::size_t at = 0; at < arguments.size(); at++) {
        const std::string& name = arguments[at];
        if (name == "--print") {
            options.print = true;
            continue;
        }
        // Steps on to the value, and the loop's own at++ then passes it. A name at the very end
        // fails here, and so does an empty value.
        if (++at == arguments.size() || arguments[at].empty()) return Failure{name + " is no option, or lacks its value"};
        if (const Result<> set = Set(options, name, arguments[at]); !set) return Failure{set.Why()};
    }
    return options;
}

}
