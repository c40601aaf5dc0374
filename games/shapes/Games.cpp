/*
 * Describes the shapes game to the kit as a single entry, which includes its key, folders, root
 * scene and a function that registers its components. GameRoot, one of them, starts the visit once
 * it is created, and loads the level and map scenes from there.
 */
#include "games/shapes/Games.h"
#include "engine/scene/Components.h"
#include "games/shapes/GameRoot.h"
#include "games/shapes/level/GameLoop.h"
#include "games/shapes/level/GravikAnimation.h"
#include "games/shapes/level/LevelForm.h"
#include "games/shapes/level/RopeShape.h"
#include "games/shapes/map/MapController.h"
#include "games/shapes/map/MapItem.h"
#include "games/shapes/map/MapWalker.h"
#include "games/shapes/map/RoadMap.h"
#include "games/shapes/map/Scenery.h"
#include "games/shared/Shared.h"

namespace shapes {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot>();
    components.Add<GameLoop, GravikAnimation, LevelForm, PhaseContainer, RopeShape, Shape>();
    components.Add<MapController, MapItem, MapWalker, RoadMap, MapBridge, HammerAnimation, WaterFlowAnimation>();
}

std::vector<kit::Game> Games() {
    return {{"ruzirirurevo", shared::Folders("shapes"), "RuziriRurevo_2_0_RootScene", "ruzirirurevo/mock_dto", AddComponents}};
}

}
