/*
 * Turns one language's JSON configuration into a GameConfig, joins it with the word and letter
 * dictionaries of the packaged resources, and refuses content that breaks the rules of a level.
 * Downloaded and packaged text take the same path through Parse. A download that fails at any step
 * gives way to the packaged configuration, and if that one is refused too, an exception ends the
 * attempt. The lookups scan the dictionaries in file order, so these must be filled before any
 * level is checked or any word spelled.
 */
#include "games/alphabet/content/GameConfig.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/network/Http.h"
#include "engine/network/Url.h"
#include "engine/scene/Scope.h"
#include "engine/storage/JsonRecord.h"
#include "games/alphabet/quiz/WordRules.h"

using namespace engine;

namespace alphabet {

void PuzzleSymbolConfig::Describe(JsonMembers& members) {
    members("symbol", symbol);
    members("sides", sides);
}

void QuizWordConfig::Describe(JsonMembers& members) {
    members("word", word);
    members("main", main);
    members("index", index);
    members("variants", variants);
}

void LevelConfig::Describe(JsonMembers& members) {
    members("trophy", trophy);
    members("tracing_symbols", tracing_symbols);
    members("labyrinth_id", labyrinth_id);
    members("puzzle_symbols", puzzle_symbols);
    members("quiz_words", quiz_words);
}

void LabyrinthConfig::Describe(JsonMembers& members) {
    members("id", id);
    members("data", data);
    members("height", height);
    members("width", width);
}

void GameConfig::Describe(JsonMembers& members) {
    members("alphabet", alphabet);
    members("levels", levels);
    members("labyrinth_levels", labyrinth_levels);
}

// Only the first two cells of a line count, so "a,b,c" gives the pair a and b. The text is trimmed
// but the id is not: a space before the comma stays part of the id, and lookups must then match
// it.
Dictionary ParseDictionary(std::string_view text) {
    Dictionary dictionary;
    for (const std::string& line : Split(text, "\n"))
        if (const auto cells = Split(line, ","); cells.size() > 1) dictionary.emplace_back(cells[0], Trim(cells[1]));
    return dictionary;
}

static void Require(bool condition, const std::string& otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}

// Throws on the first rule that is broken. Parse catches it and passes the message on as the
// reason of its Failure.
static void CheckLevel(const GameConfig& config, const LevelConfig& level) {
    // The lookup is made for its exception alone; the text it returns is dropped.
    const auto known = [&](const std::vector<std::string>& letters) {
        for (const std::string& id : letters) config.LetterStringById(id);
    };
    // Must come first: Letter() takes the front of tracing_symbols, which is undefined for an
    // empty list.
    Require(!level.tracing_symbols.empty(), "a level has no letter");
    Require(std::ranges::count(config.alphabet, level.Letter()), "the alphabet lacks the letter " + level.Letter());
    known(level.tracing_symbols);
    config.WordStringById(level.trophy);

    Require(level.puzzle_symbols.size() == GameConfig::doors, "a level needs three doors");
    for (const PuzzleSymbolConfig& door : level.puzzle_symbols) {
        Require(door.sides.empty() || door.sides.size() == 2, "a door has two sides or none");
        known({door.symbol});
        known(door.sides);
    }
    // The right key needs no variant, hence the + 1: two variants and the level's own letter make
    // three keys. LeavesController reads variants 0 and 1 of the first word without a check of its
    // own. Later words may have fewer.
    Require(!level.quiz_words.empty() && level.quiz_words.front().variants.size() + 1 >= GameConfig::keys,
            "a level's first word needs two variants, for the wrong keys");
    for (const QuizWordConfig& word : level.quiz_words) {
        // Spell throws for an unknown word id and for a character that has no letter id, so this
        // line checks both before it looks for gaps.
        Require(!GapsOf(word, config.Spell(word.word)).empty(), "the word " + word.word + " has no gap");
        known(word.variants);
    }
}

Result<GameConfig> GameConfig::Parse(std::string_view json, const Resources& resources, const std::string& language) {
    Result<GameConfig> config = FromJsonText<GameConfig>(json);
    if (!config) return config;
    // The dictionaries come from the resources even when the JSON was downloaded. They have to be
    // in place before CheckLevel, whose lookups would otherwise find nothing.
    config->wordsIDs = ParseDictionary(resources.Text(language + "_words").value());
    config->lettersIDs = ParseDictionary(resources.Text(language + "_letters").value());
    try {
        Require(!config->levels.empty(), "there are no levels");
        for (const LevelConfig& level : config->levels) CheckLevel(*config, level);
        // CheckLevel made sure that each level's letter is in the alphabet; this is the other
        // direction. GameProgress leans on the first, since it creates counters by alphabet and
        // reads them by level letter.
        for (const std::string& letter : config->alphabet) Require(config->LevelOf(letter).has_value(), "no level for " + letter);
    } catch (const std::runtime_error& error) {
        return Failure{error.what()};
    }
    return config;
}

// There is nothing left to fall back on here, so a refused configuration throws with the reason
// that Parse gave.
GameConfig GameConfig::Packaged(const Resources& resources, const std::string& language) {
    Result<GameConfig> config = Parse(resources.Text("game_config_" + language).value(), resources, language);
    Require(bool(config), config.Why());
    return std::move(*config);
}

// The address and the language are taken by value because the coroutine outlives the call that
// started it. The owner is only referred to and must still exist when the answer arrives.
Task<GameConfig> GameConfig::Download(Owner& owner, std::string url, std::string language) {
    // This reason stands if the address cannot be parsed or is not of the web; otherwise the
    // request's outcome replaces it.
    Result<GameConfig> config = Failure{"no web address"};
    if (const Result<Url> address = Url::Parse(url); address && address->IsWeb()) {
        const HttpRequest request{.url = url, .timeout = 10};
        const HttpResponse answer = co_await SendHttpAsync(request);
        config = answer.Succeeded() ? Parse(answer.body, owner.GetScope().resources, language) : Failure{answer.Error()};
    }
    if (config) co_return std::move(*config);
    LogWarning("[reading] playing the packaged configuration: " + config.Why());
    co_return Packaged(owner.GetScope().resources, language);
}

const std::string& GameConfig::WordStringById(const std::string& id) const {
    const auto found = std::ranges::find(wordsIDs, id, &Dictionary::value_type::first);
    Require(found != wordsIDs.end(), "word with id \"" + id + " \" is missing in the dictionary");
    return found->second;
}

const std::string& GameConfig::LetterStringById(const std::string& id) const {
    const auto found = std::ranges::find(lettersIDs, id, &Dictionary::value_type::first);
    Require(found != lettersIDs.end(), "letter with id \"" + id + "\" is missing in the dictionary");
    return found->second;
}

// Case is ignored, so a capital and its small form lead to the same id. If several entries match,
// the first in the file wins.
const std::string& GameConfig::IdByLetterString(std::string_view letter) const {
    for (const auto& [id, text] : lettersIDs)
        if (EqualsIgnoringCase(text, letter)) return id;
    throw std::runtime_error(Format("letter {0} is missing in the dictionary {1}", letter, lettersIDs.size()));
}

const LabyrinthConfig& GameConfig::LabyrinthLevelById(const std::string& id) const {
    if (id == "?") return Random(labyrinth_levels);
    const auto found = std::ranges::find(labyrinth_levels, id, &LabyrinthConfig::id);
    Require(found != labyrinth_levels.end(), "unknown labyrinth config");
    return *found;
}

// Goes by code point, not by byte, so a letter of several bytes stays whole. The result has one id
// per code point, repeated letters included, and a character without a letter entry makes it
// throw.
std::vector<std::string> GameConfig::Spell(const std::string& wordId) const {
    std::vector<std::string> letters;
    for (const char32_t letter : DecodeUtf8(WordStringById(wordId))) letters.push_back(IdByLetterString(EncodeUtf8(letter)));
    return letters;
}

std::optional<int> GameConfig::LevelOf(const std::string& letterId) const {
    const auto found = std::ranges::find(levels, letterId, &LevelConfig::Letter);
    return found == levels.end() ? std::nullopt : std::optional(int(found - levels.begin()));
}

// A letter outside the alphabet would give alphabet.size(), one past the end; CheckLevel rules
// that out for a parsed configuration. A level index out of range throws.
int GameConfig::AlphabetIdxByLevelIdx(int level) const {
    return int(std::ranges::find(alphabet, levels.at(level).Letter()) - alphabet.begin());
}

}
