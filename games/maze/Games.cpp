/*
 * Describes the maze to the program: its name, its folders, its root scene and the function that
 * registers its components. Games only hands that function over, and whoever holds the entry calls
 * it with the list to fill. The shared components are registered first, then those of the visit
 * and map, the level's management, the finds and the obstacles.
 */
#include "games/maze/Games.h"
#include "engine/scene/Components.h"
#include "games/maze/AppManager.h"
#include "games/maze/level/BackGroundObjectsGenerator.h"
#include "games/maze/level/ClickHandler.h"
#include "games/maze/level/CutScenes.h"
#include "games/maze/level/Finds.h"
#include "games/maze/level/MainGameManager.h"
#include "games/maze/level/MazeCamera.h"
#include "games/maze/level/ObjectGenerator.h"
#include "games/maze/level/Obstacles.h"
#include "games/maze/level/PlayerCharacter.h"
#include "games/maze/level/TutorialHints.h"
#include "games/maze/level/TutorialManager.h"
#include "games/maze/map/MapButtonController.h"
#include "games/maze/map/MapController.h"
#include "games/shared/Shared.h"

namespace maze {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<AppManager, MapController, MapButtonController>();
    components.Add<MainGameManager, ObjectGenerator, PlayerCharacter, ClickHandler, MazeCamera>();
    components.Add<CutScenes, BackGroundObjectsGenerator, TutorialManager, TutorialHints>();
    components.Add<StarController, CoralController, KeyController, FishHelpController, TargetObjectController, VisibleTrigger>();
    components.Add<DoorController, FlowPart, MaelstromController, EvilEaterController>();
}

// One entry only. The tests take the front of this list as the maze.
std::vector<kit::Game> Games() {
    return {{"maze", shared::Folders("maze"), "Maze_2_0_RootScene", "mock_dto", AddComponents}};
}

}
