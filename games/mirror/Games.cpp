/*
 * Describes the mirror game to the host: its name, folders and root scene, and the function that
 * registers its components.
 */
#include "games/mirror/Games.h"
#include "engine/scene/Components.h"
#include "games/mirror/AppManager.h"
#include "games/mirror/CameraZoom.h"
#include "games/mirror/ContentManager.h"
#include "games/mirror/level/EnemiesManager.h"
#include "games/mirror/level/MainGameManager.h"
#include "games/mirror/level/Spider.h"
#include "games/mirror/level/Sponge.h"
#include "games/mirror/level/WinShow.h"
#include "games/mirror/map/LevelPoint.h"
#include "games/mirror/map/MapController.h"
#include "games/shared/Shared.h"

namespace mirror {

// Shared components and the game's own go into the same registry.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<AppManager, CameraZoom, ContentManager, MapController, LevelPoint>();
    components.Add<MainGameManager, EnemiesManager, Spider, Sponge, WinShow>();
}

// The tests take the front of this list, so the mirror game has to stay first.
std::vector<kit::Game> Games() {
    return {{"mirror", shared::Folders("mirror"), "Mirror_RootScene", "mock_dto", AddComponents}};
}

}
