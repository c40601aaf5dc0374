// The developer's way into a data folder: one command a run.
#pragma once
#include "engine/base/Result.h"
#include <functional>
#include <iosfwd>
#include <vector>

namespace data {

using Words = std::vector<std::string>;

struct Command {
    std::string name, arguments, purpose; // as the help tells them
    std::size_t leastWords, mostWords;
    // Gets the words behind its name. The data folder is set by then.
    std::function<engine::Result<>(const Words& words, std::ostream& out)> run;
};

std::vector<Command> RecordCommands();

// "--data FOLDER COMMAND …". A failure holds the help if the words name no command.
engine::Result<> Run(const Words& words, std::ostream& out);

}
