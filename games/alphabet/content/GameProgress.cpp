/*
 * Saves and loads a child's counters and level indices, and works out from them which levels are
 * open, how many stars a letter has and where the game goes on. FitTo has to run on a loaded
 * record before the queries: they read counters with at(), which throws for a letter that has no
 * entry. After that, FinishSelected is the step that counts a finished level and opens the next.
 */
#include "games/alphabet/content/GameProgress.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace alphabet {

void StandaloneProgress::Describe(JsonMembers& members) {
    members("symbolPlays", symbolPlays);
}

void GameProgress::Describe(JsonMembers& members) {
    members("gameVersion", gameVersion);
    members("maxLevelIdx", maxLevelIdx);
    members("selectedLevelIdx", selectedLevelIdx);
    members("lastPlayedStandaloneTracingIdx", lastPlayedStandaloneTracingIdx);
    members("lastPlayedStandaloneQuizIdx", lastPlayedStandaloneQuizIdx);
    members("lastPlayedStandalonePuzzleIdx", lastPlayedStandalonePuzzleIdx);
    members("justUnlockedIdx", justUnlockedIdx);
    members("lastPlayedLevelIdx", lastPlayedLevelIdx);
    members("minecartLevelIdx", minecartLevelIdx);
    members("standaloneMinecartLevelIdx", standaloneMinecartLevelIdx);
    members("symbolPlays", symbolPlays);
    members("symbolReplays", symbolReplays);
    members("symbolSmallplays", symbolSmallplays);
    members("symbolProgress", symbolProgress);
    members("standaloneTracing", standaloneTracing);
    members("standalonePuzzle", standalonePuzzle);
    members("standaloneQuiz", standaloneQuiz);
}

void GameProgress::FitTo(const GameConfig& config) {
    constexpr int mostPlays = 1'000'000; // what is stored may be anything, and it is counted on
    for (PerLetter* counters : {&symbolPlays, &symbolReplays, &symbolSmallplays, &symbolProgress, &standaloneTracing.symbolPlays,
                                &standalonePuzzle.symbolPlays, &standaloneQuiz.symbolPlays})
        for (const std::string& letter : config.alphabet) {
            // An existing count is kept and a missing one starts at 0. The clamp then turns -5
            // into 0, and its upper limit leaves room for later increments without overflow.
            int& count = counters->try_emplace(letter, 0).first->second;
            count = std::clamp(count, 0, mostPlays);
        }
    // justUnlockedIdx is left out because -1 is a proper value there: FinishSelected stores it
    // when nothing was unlocked.
    for (int* index : {&maxLevelIdx, &selectedLevelIdx, &lastPlayedLevelIdx, &lastPlayedStandaloneTracingIdx,
                       &lastPlayedStandaloneQuizIdx, &lastPlayedStandalonePuzzleIdx})
        if (*index < 0 || *index >= std::ssize(config.levels)) *index = 0;
    // Both languages share the index. Whoever looks into the shorter alphabet still finds the longer one open.
    const int last = int(config.levels.size()) - 1;
    // A played letter opens the level after it. With 26 levels, a play of level 4 raises
    // maxLevelIdx to at least 5, and a play of level 25 leaves it at 25. The index is only ever
    // raised here, so gaps between played levels do no harm.
    for (int level = 0; level <= last; ++level)
        if (Played(config.levels[level].Letter())) maxLevelIdx = std::max(maxLevelIdx, std::min(level + 1, last));
}

bool GameProgress::KnowsAll(const GameConfig& config) const {
    return std::ranges::all_of(config.alphabet, [this](const std::string& letter) { return Played(letter); });
}

// The stage is stored as a plain number. One outside the enum becomes None, so the letter starts
// from the beginning.
SymbolProgress GameProgress::StoppedAt(const std::string& letter) const {
    const int stage = symbolProgress.at(letter);
    return stage >= 0 && stage <= int(SymbolProgress::Quiz) ? SymbolProgress(stage) : SymbolProgress::None;
}

// For an unfinished letter, the stars are the stages won since Tracing: stopped at Puzzle gives 1,
// at Quiz 2. None and Leaves would come out negative and are raised to 0.
int GameProgress::Stars(const std::string& letter) const {
    return Played(letter) ? 3 : std::max(0, int(StoppedAt(letter)) - int(SymbolProgress::Tracing));
}

int GameProgress::NextLevelIdx(const GameConfig& config) const {
    // Only a record from before replays were counted has such a letter.
    for (int level = 0; level < std::ssize(config.levels); ++level)
        if (const std::string& letter = config.levels[level].Letter(); Played(letter) && symbolReplays.at(letter) == 0)
            return level;
    // Normally the furthest open level. Once the last level is open there is no further one to
    // lead to, so the map returns to the level played last.
    return maxLevelIdx + 1 == std::ssize(config.levels) ? lastPlayedLevelIdx : maxLevelIdx;
}

// Returns a reference so that the caller can also store the new index. Any type other than tracing
// and puzzle gets the quiz index.
int& GameProgress::LastPlayedStandalone(CatalogType type) {
    if (type == CatalogType::TracingOnly) return lastPlayedStandaloneTracingIdx;
    return type == CatalogType::PuzzleOnly ? lastPlayedStandalonePuzzleIdx : lastPlayedStandaloneQuizIdx;
}

void GameProgress::FinishSelected(const GameConfig& config, bool small) {
    const std::string& letter = config.levels.at(selectedLevelIdx).Letter();
    if (small) ++symbolSmallplays[letter];
    ++symbolPlays[letter];
    ++symbolReplays[letter];
    // With both indices at 4, level 5 opens and is remembered as just unlocked. Replaying level 2
    // while 4 is the furthest gives -1 and opens nothing.
    justUnlockedIdx = maxLevelIdx == selectedLevelIdx ? ++maxLevelIdx : -1;
    // After the last level the increment has gone one past the end; this brings maxLevelIdx back
    // to a level that exists.
    maxLevelIdx = std::min(maxLevelIdx, int(config.levels.size()) - 1);
}

}
