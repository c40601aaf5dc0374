// How the test host starts a game: the options that ./play and tools/picture have in common.
#pragma once
#include "engine/storage/Json.h"

namespace viewer {

struct Launch {
    // Takes its own options out of the words, and leaves the rest.
    static engine::Result<Launch> Take(std::vector<std::string>& words);
    // A parameter also becomes the text of the entry of its name in the mock record's "params", as a tile would give it.
    void LayOver(engine::Json& mockRecord) const;

    engine::Json record;
    std::optional<std::string> progress;
};

}
