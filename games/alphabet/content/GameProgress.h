// What the host keeps of a child: how far the letters are unlocked, how often each was played, and where the modes go on.
#pragma once
#include "games/alphabet/content/GameConfig.h"
#include "games/alphabet/content/GameSequence.h"
#include <map>

namespace alphabet {

using PerLetter = std::map<std::string, int>;

struct StandaloneProgress {
    void Describe(engine::JsonMembers& members);

    PerLetter symbolPlays;
};

struct GameProgress {
    void Describe(engine::JsonMembers& members);

    // After loading: every letter has its counters, and an index that names no level becomes 0.
    void FitTo(const GameConfig& config);

    // The form that was played less, and at first the capital.
    bool PlaysSmall(const std::string& letter) const { return symbolPlays.at(letter) > 2 * symbolSmallplays.at(letter); }
    bool Played(const std::string& letter) const { return symbolPlays.at(letter) > 0; }
    bool KnowsAll(const GameConfig& config) const;
    bool IsPlayedSmallLetter(const std::string& letter) const { return symbolSmallplays.at(letter) > 0; }
    SymbolProgress StoppedAt(const std::string& letter) const;
    int Stars(const std::string& letter) const;
    // The one whose page the map opens.
    int NextLevelIdx(const GameConfig& config) const;
    // The level that a catalog mode played last.
    int& LastPlayedStandalone(CatalogType type);

    // Counts the selected level's letter, and unlocks the next if it was the furthest.
    void FinishSelected(const GameConfig& config, bool small);

    int gameVersion = 1;
    int maxLevelIdx = 0, selectedLevelIdx = 0;
    int lastPlayedStandaloneTracingIdx = 0, lastPlayedStandaloneQuizIdx = 0, lastPlayedStandalonePuzzleIdx = 0;
    int justUnlockedIdx = 0, lastPlayedLevelIdx = 0;
    int minecartLevelIdx = 0, standaloneMinecartLevelIdx = 0;
    PerLetter symbolPlays, symbolReplays, symbolSmallplays, symbolProgress;
    StandaloneProgress standaloneTracing, standalonePuzzle, standaloneQuiz;
};

}
