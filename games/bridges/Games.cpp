/*
 * Describes bridges to the kit: its name, folders, root scene and sample record, and the function
 * that registers the shared components and then the game's own.
 */
#include "games/bridges/Games.h"
#include "engine/scene/Components.h"
#include "games/bridges/BridgesAudioView.h"
#include "games/bridges/BridgesCamera.h"
#include "games/bridges/BridgesGameManager.h"
#include "games/bridges/BridgesTutorialController.h"
#include "games/bridges/GameRoot.h"
#include "games/bridges/TestingUIController.h"
#include "games/shared/Shared.h"
#include "games/shared/words/WordComponents.h"

namespace bridges {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    shared::AddWordComponents(components);
    components.Add<GameRoot, TestingUIController>();
    components.Add<BridgesGameManager, BridgesAudioView, BridgesCamera, BridgesTutorialController>();
}

// The tests take the first entry, so the list must not be empty.
std::vector<kit::Game> Games() {
    return {{"bridges", shared::Folders("bridges"), "Bridges_RootScene", "BridgesGame/mock_dto", AddComponents}};
}

}
