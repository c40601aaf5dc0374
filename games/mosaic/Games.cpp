/*
 * Offers the mosaic to the kit as a single entry, with its folders, its scene and AddComponents,
 * which goes along as a function and lists the component types that the scene can use, the shared
 * ones first.
 */
#include "games/mosaic/Games.h"
#include "engine/scene/Components.h"
#include "games/mosaic/GameManager.h"
#include "games/mosaic/level/Decorations.h"
#include "games/mosaic/level/GameCycle.h"
#include "games/mosaic/level/GravikPhoto.h"
#include "games/mosaic/level/MosaicFigure.h"
#include "games/mosaic/level/Piece.h"
#include "games/mosaic/level/TutorialController.h"
#include "games/mosaic/level/VictoryCard.h"
#include "games/mosaic/level/VictoryScreen.h"
#include "games/mosaic/map/MapController.h"
#include "games/mosaic/map/MapLeavesSpawner.h"
#include "games/mosaic/map/MapSlot.h"
#include "games/shared/Shared.h"

namespace mosaic {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameManager, MapController, MapSlot, MapLeavesSpawner>();
    // LivingFigure is not among these, as no scene setting refers to it: GameCycle adds it in code
    // once the figure is finished.
    components.Add<GameCycle, GravikPhoto, MosaicFigure, Piece, TutorialController, VictoryCard, VictoryScreen>();
    components.Add<GravikWin, Leaves>();
}

std::vector<kit::Game> Games() {
    return {{"mosaic", shared::Folders("mosaic"), "Mosaic_scene", "mock_dto", AddComponents}};
}

}
