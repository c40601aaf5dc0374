#include "games/balance/Games.h"
#include "engine/scene/Components.h"
#include "games/balance/FunnyMathManager.h"
#include "games/shared/Shared.h"

namespace balance {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<FunnyMathManager, Cave, PsControllerFunnyMath>();
    components.Add<Level, Platform, Sign, Slot, Bubble, BubblesController, InputVisualLine>();
    components.Add<HintManager, LevelHints, LevelHintsNewStage, LevelHintsTutorialLevel>();
}

std::vector<kit::Game> Games() {
    return {{"mg:Math", shared::Folders("balance"), "funnyMath", "mock_dto", AddComponents}};
}

}
