/*
 * Reads from the start record which mode was asked for, and keeps the one table of stages that all
 * modes share. The full game plays a tail of that table, from the stage where the letter was left
 * to the end, while a catalog mode takes a single entry. Spans and references point into the
 * static table, so they stay valid.
 */
#include "games/alphabet/content/GameSequence.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include "games/shared/visit/Params.h"
#include "kit/InitializeDto.h"

using namespace engine;

namespace alphabet {

// Case does not matter, and a missing or unknown type starts the full game.
CatalogType GetCatalogType(const kit::InitializeDto& record) {
    const std::string type = ToLower(shared::ParamText(record, "type"));
    if (type == "tracing") return CatalogType::TracingOnly;
    if (type == "puzzle") return CatalogType::PuzzleOnly;
    if (type == "quiz") return CatalogType::QuizOnly;
    return type == "wagon" ? CatalogType::MinecartOnly : CatalogType::Full;
}

std::string GetCatalogTitle(const kit::InitializeDto& record, const std::string& language) {
    return PercentDecode(shared::ParamText(record, "title-" + language));
}

// The order is the order of play. `saved` names the stage to go on at after a win, so winning
// Tracing stores Puzzle, and winning Quiz stores None, which starts the letter afresh. Each stage
// with a share of the bar begins where the previous one ended: 0, 0.1, 0.32, 0.674, 1.
static constexpr Step steps[] = {
    {GameState::Leaves, "stagePrefabs/LeavesController", "Leaves", SymbolProgress::Tracing, 0, 0.1f},
    {GameState::Tracing, "stagePrefabs/TracingController", "Tracing", SymbolProgress::Puzzle, 0.1f, starMarks[0]},
    {GameState::Minecart, "Reading_4_0_MinecartScene", "Minecart1", SymbolProgress::Puzzle, 0, 0, true},
    {GameState::Puzzle, "stagePrefabs/PuzzleController", "Puzzle", SymbolProgress::Quiz, starMarks[0], starMarks[1]},
    {GameState::Minecart, "Reading_4_0_MinecartScene", "Minecart2", SymbolProgress::Quiz},
    {GameState::Quiz, "stagePrefabs/QuizController", "Quiz", SymbolProgress::None, starMarks[1], starMarks[2]},
};

// Finds the first entry of a state; for Minecart, which occurs twice, that is the first ride. A
// state without an entry would give an empty span, on which front() is undefined, so callers may
// ask only for states in the table.
static std::span<const Step> From(GameState state) {
    return {std::ranges::find(steps, state, &Step::state), std::end(steps)};
}

std::span<const Step> StepsFrom(SymbolProgress stoppedAt) {
    switch (stoppedAt) {
    case SymbolProgress::Tracing: return From(GameState::Tracing);
    case SymbolProgress::Puzzle: return From(GameState::Puzzle);
    case SymbolProgress::Quiz: return From(GameState::Quiz);
    default: return steps;
    }
}

const Step& StepOf(CatalogType type) {
    switch (type) {
    case CatalogType::TracingOnly: return From(GameState::Tracing).front();
    case CatalogType::PuzzleOnly: return From(GameState::Puzzle).front();
    case CatalogType::QuizOnly: return From(GameState::Quiz).front();
    default: return From(GameState::Minecart).front();
    }
}

}
