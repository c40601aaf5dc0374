/*
 * Describes the alphabet as a single game: its id, folders, root scene and the function that
 * registers its components, which is handed over here and not called.
 */
#include "games/alphabet/Games.h"
#include "engine/scene/Components.h"
#include "games/alphabet/IntroLoop.h"
#include "games/alphabet/leaves/LeavesController.h"
#include "games/alphabet/map/MapController.h"
#include "games/alphabet/map/StandaloneMapController.h"
#include "games/alphabet/minecart/MinecartController.h"
#include "games/alphabet/puzzle/PuzzleController.h"
#include "games/alphabet/quiz/QuizController.h"
#include "games/alphabet/tracing/TracingController.h"
#include "games/shared/Shared.h"

namespace alphabet {

// The shared components come along with the game's own, so a caller needs no second registration.
// A new component type of this game has to join one of these lists to be registered with the rest.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<IntroLoop, CompletionBar, Gravik, LetterInk, Surface, Wand>();
    components.Add<MapController, MapItem, MapObject, Flower, Parade, StandaloneMapController>();
    components.Add<LeavesController, TracingController, TracingSymbol, PuzzleController, PuzzlePhase>();
    components.Add<QuizController, QuizRocketship, QuizSymbol>();
    components.Add<MinecartController, Cart, Rollercoaster, TrackView, Roadside, Wayside>();
}

std::vector<kit::Game> Games() {
    return {{"reading", shared::Folders("alphabet"), "Reading_4_0_RootScene", "mock_alphabet_dto", AddComponents}};
}

}
