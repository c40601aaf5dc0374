/*
 * Describes the colouring game to the kit as one entry, whose last field is the function that
 * registers the shared components and then the game's own.
 */
#include "games/painting/Games.h"
#include "engine/scene/Components.h"
#include "games/painting/GameLoop.h"
#include "games/painting/GameManager.h"
#include "games/painting/map/MapController.h"
#include "games/painting/paint/FingerFeedback.h"
#include "games/painting/paint/InputController.h"
#include "games/painting/picture/EyesController.h"
#include "games/painting/picture/ImageObject.h"
#include "games/painting/screen/ToolButton.h"
#include "games/painting/screen/UIPaintingScreen.h"
#include "games/shared/Shared.h"

namespace painting {

// A component class that the game's scenes use has to be registered here.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameManager, GameLoop, MapController>();
    components.Add<ImageObject, EyesController, InputController, FingerFeedback, ToolButton, UIPaintingScreen>();
}

std::vector<kit::Game> Games() {
    // The tests take the front of this list, so this game must stay first.
    return {{"magicPaint", shared::Folders("painting"), "Vellicor_RootScene", "mock_dto", AddComponents}};
}

}
