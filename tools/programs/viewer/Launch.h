// How the test host starts a game: the options that ./play and tools/picture have in common.
#pragma once
#include "engine/storage/Json.h"

namespace viewer {

struct Launch {
    // Takes its own options out of the words, and leaves the rest.
    static engine::Result<Launch> Take(std::vector<std::string>& words);

    engine::Json record; // laid over the game's mock record
    std::optional<std::string> progress;
};

}
