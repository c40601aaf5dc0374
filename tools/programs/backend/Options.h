// The command line of tools/backend.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>
#include <vector>

namespace backend_tool {

// The values in brackets repeat the initial values in Options, so the two must be changed
// together.
inline constexpr char usage[] = R"(tools/backend --data FOLDER [options] [STEP]...
Takes the steps in order, then stays until its queues are empty. It may be killed at any moment.
  --data FOLDER     the app's data, with the stored queues
  --host URL        the back end; else the one of the admin settings, where tools/devserver listens
  --user ID         who is signed in (7)
  --version X.Y.Z   the app's version (1.0.0)
  --log             prints the whole log
Steps:
  start             what a start of the app asks: version, user, experiments
  save GAME TEXT    saves progress
  load GAME         loads it
  name TEXT         renames the child
)";

// Parse has matched the number of arguments to the verb, so whoever takes the step may index them
// unchecked.
struct Step {
    std::string verb;
    std::vector<std::string> arguments;
};

struct Options {
    static engine::Result<Options> Parse(const std::vector<std::string>& words);

    std::filesystem::path data;
    // Stays empty unless given, and Session then picks the address. Take has cut a slash from its
    // end.
    std::optional<std::string> host;
    std::int64_t user = 7;
    std::string version = "1.0.0";
    bool log = false;
    std::vector<Step> steps;
};

}
