// What there is to learn in one language: the letters, a level for each, and the written forms of letters and words.
#pragma once
#include "engine/base/Result.h"
#include "engine/flow/Task.h"
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
class Resources;
}

namespace alphabet {

struct PuzzleSymbolConfig {
    void Describe(engine::JsonMembers& members);

    std::string symbol;
    std::vector<std::string> sides; // the letters to its left and right; none: the same one
};

struct QuizWordConfig {
    void Describe(engine::JsonMembers& members);

    std::string word, main;
    int index = 0; // of the gap, from 1; below that, every `main` is a gap
    std::vector<std::string> variants;
};

struct LevelConfig {
    void Describe(engine::JsonMembers& members);
    const std::string& Letter() const { return tracing_symbols.front(); }

    std::string trophy, labyrinth_id;
    std::vector<std::string> tracing_symbols;
    std::vector<PuzzleSymbolConfig> puzzle_symbols;
    std::vector<QuizWordConfig> quiz_words;
};

struct LabyrinthConfig {
    void Describe(engine::JsonMembers& members);

    std::string id;
    std::vector<int> data;
    int height = 0, width = 0;
};

// From id to written form, in the order of its file.
using Dictionary = std::vector<std::pair<std::string, std::string>>;
// Lines of "id,text". One without a comma is skipped.
Dictionary ParseDictionary(std::string_view text);

struct GameConfig {
    static constexpr std::size_t doors = 3, keys = 3;

    // Refuses what could not be played. Every id must be one of the packaged dictionaries, so none can lead to another file.
    static engine::Result<GameConfig> Parse(std::string_view json, const engine::Resources& resources,
                                            const std::string& language);
    static GameConfig Packaged(const engine::Resources& resources, const std::string& language);
    // The packaged one if the address is not of the web, or gives nothing that can be played.
    static engine::Task<GameConfig> Download(engine::Owner& owner, std::string url, std::string language);

    void Describe(engine::JsonMembers& members);

    // These four throw for what is not there.
    const std::string& WordStringById(const std::string& id) const;
    const std::string& LetterStringById(const std::string& id) const;
    const std::string& IdByLetterString(std::string_view letter) const;
    const LabyrinthConfig& LabyrinthLevelById(const std::string& id) const; // "?" is any
    // The letter ids of a word.
    std::vector<std::string> Spell(const std::string& wordId) const;
    // The first level of this letter.
    std::optional<int> LevelOf(const std::string& letterId) const;
    int AlphabetIdxByLevelIdx(int level) const;

    Dictionary lettersIDs, wordsIDs;
    std::vector<std::string> alphabet;
    std::vector<LevelConfig> levels;
    std::vector<LabyrinthConfig> labyrinth_levels;
};

}
