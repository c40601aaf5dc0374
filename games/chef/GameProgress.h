// What the host keeps for a child.
#pragma once
#include "engine/base/Names.h"
#include "engine/storage/Json.h"

namespace engine {
class JsonMembers;
}

namespace chef {

NAMED_ENUM(DishKind, Burger, Cake, Waffle);

struct GameProgress {
    struct Counts {
        int completed = 0, taps = 0;
    };

    void Describe(engine::JsonMembers& members);
    Counts& Of(DishKind kind) { return dishes[int(kind)]; }
    // As analytics knows it: waffles alone count too.
    bool AllLevelsCompleted();

    int gameVersion = 1;
    bool metaTutorialPlayed = false, levelTutorialPlayed = false;
    int metaScreenIterations = 0; // finished levels
    Counts dishes[3];

    // Part of the record's form, and never changed.
    int lastPlayedLevelIdx = -1;
    std::vector<engine::Json> levels;
};

}
