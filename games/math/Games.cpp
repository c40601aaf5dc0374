/*
 * Hands over the pack as a single game entry, which carries its root scene's name and the function
 * that registers component types.
 */
#include "games/math/Games.h"
#include "engine/scene/Components.h"
#include "games/math/GameRoot.h"
#include "games/math/level/ConstructorStage.h"
#include "games/math/level/FrameController.h"
#include "games/math/level/GravikController.h"
#include "games/math/level/HintLamp.h"
#include "games/math/level/LevelController.h"
#include "games/math/level/NumbersGame.h"
#include "games/math/level/StickerGames.h"
#include "games/math/map/MapController.h"
#include "games/shared/Shared.h"

namespace math {

// The shared components are registered first, then the pack's own.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, MapController, MapPlanet, MapAnimatedObject>();
    components.Add<LevelController, FrameController, FrameButton, HintLamp, GravikController>();
    components.Add<NumbersGame, NumbersGameTile, CountingGame, AdditionGame, ConstructorStage>();
}

std::vector<kit::Game> Games() {
    // The visit tests take this entry with front(), so it must stay the first one.
    return {{"math-cindral", shared::Folders("math"), "Math_RootScene", "math-cindral/mock_math_dto", AddComponents}};
}

}
