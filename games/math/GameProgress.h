// What the host keeps for a child, for all four variants together.
#pragma once
#include "engine/storage/Json.h"

namespace engine {
class JsonMembers;
}

namespace math {

enum class Tutorial { Map, Numbers, Counting, Addition, Constructor };

struct MiniGameProgress {
    void Describe(engine::JsonMembers& members);
    // True the first time only.
    bool TakeTutorial(Tutorial which);

    int levelProgress = 0; // the first level that is not yet won
    std::vector<bool> playedStageTutorialFlags = std::vector<bool>(5);
};

struct GameProgressData {
    void Describe(engine::JsonMembers& members);
    // Also fills in what a stored record lacks.
    void SetGames(int count, int variant);
    MiniGameProgress& Current() { return minigamesProgreses[currentGameId]; }

    // Both give the level to play next. The saved level moves along only if it is the one that was played.
    int OnLevelCompleted(int level);
    int OnLevelCompletedIncorrectly(int level, int levelCount);

    int metaScreenIterations = 0; // ends of levels
    std::vector<MiniGameProgress> minigamesProgreses;
    int currentGameId = 0;

    // Part of the record's form, and never changed.
    int gameVersion = 1;
    bool metaTutorialPlayed = false, levelTutorialPlayed = false;
    std::vector<engine::Json> levels;
};

}
