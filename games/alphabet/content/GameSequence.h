// The ways in which the game can be started, and the stages that each leads through.
#pragma once
#include "engine/base/Names.h"
#include <span>

namespace kit {
struct InitializeDto;
}

namespace alphabet {

enum class CatalogType { Full, TracingOnly, PuzzleOnly, QuizOnly, MinecartOnly };
NAMED_ENUM(GameState, Start, Map, Leaves, Minecart, Tracing, Puzzle, Quiz, Finish);
// The stage at which an unfinished letter goes on.
enum class SymbolProgress { None, Leaves, Tracing, Puzzle, Quiz };

CatalogType GetCatalogType(const kit::InitializeDto& record);
std::string GetCatalogTitle(const kit::InitializeDto& record, const std::string& language);

// Where the completion bar's stars are.
inline constexpr float starMarks[] = {0.32f, 0.674f, 1};

struct Step {
    GameState state = GameState::Start;
    const char* scene = "";
    const char* moment = "";                     // of the report, as it begins in the full game
    SymbolProgress saved = SymbolProgress::None; // when it is won
    float barFrom = 0, barTo = 0;
    bool firstRide = false;
};

// What is left of a letter of the full game. Going on at a stage skips the ride before it.
std::span<const Step> StepsFrom(SymbolProgress stoppedAt);
// The one stage of a catalog mode.
const Step& StepOf(CatalogType type);

}
