// The command line of tools/config.
#pragma once
#include "app/records/Language.h"
#include "engine/base/Result.h"
#include <filesystem>

namespace config_tool {

inline constexpr char usage[] = R"(tools/config [options]
  --data FOLDER       keeps each language's data below this folder, for the next run; else it is thrown away
  --language rus|eng  only this language
  --answer FILE       the back end's answer about experiments, such as tools/programs/config/example-answer.json
  --version X.Y.Z     the app's version (1.0.0); another one than in the run before is an update
  --print             prints the whole configuration at the end
)";

// Parse starts from these defaults, so an option left out keeps them. The usage text repeats the
// default version and must change with it.
struct Options {
    static engine::Result<Options> Parse(const std::vector<std::string>& arguments);

    // Made absolute while parsing. Without it the data goes to a temporary folder that lasts for
    // one run.
    std::optional<std::filesystem::path> data;
    std::vector<app::Language> languages{app::Language::Rus, app::Language::Eng};
    // Read while parsing, so an unreadable file stops the run before any language starts.
    std::optional<std::string> answer; // the file's text
    std::string version = "1.0.0";
    bool print = false;
};

}
