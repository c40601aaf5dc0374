/*
 * Describes the block game to the kit as a single entry with its name, folders, root scene, mock
 * record and the function that registers its components.
 */
#include "games/blocks/Games.h"
#include "engine/scene/Components.h"
#include "games/blocks/DeveloperPanel.h"
#include "games/blocks/GameManager.h"
#include "games/blocks/IntroLoop.h"
#include "games/blocks/level/Block.h"
#include "games/blocks/level/GameCycleController.h"
#include "games/blocks/level/Hero.h"
#include "games/blocks/level/Item.h"
#include "games/blocks/level/TutorialController.h"
#include "games/blocks/map/MapController.h"
#include "games/blocks/map/MapSlot.h"
#include "games/shared/Shared.h"

namespace blocks {

// Only handed over in Games, not called there. A new component class of this game belongs in one
// of these lists: manager and intro, level, or map.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameManager, DeveloperPanel, IntroLoop, IntroPanel>();
    components.Add<GameCycleController, Block, Hero, Item, TutorialController>();
    components.Add<MapController, MapSegment, MapSlot, MapJumpObject>();
}

std::vector<kit::Game> Games() {
    return {{"blocks", shared::Folders("blocks"), "Blocks_RootScene", "mock_dto", AddComponents}};
}

}
