/*
 * Describes the building map to the host as a single game, with its folders, its root scene and
 * the function that registers its components. A component class of this map that a scene uses has
 * to be added to the list here, next to the shared ones.
 */
#include "games/velmira/Games.h"
#include "engine/scene/Components.h"
#include "games/shared/Shared.h"
#include "games/velmira/BuildAnchor.h"
#include "games/velmira/BuildWindow.h"
#include "games/velmira/GameManager.h"
#include "games/velmira/GameRoot.h"
#include "games/velmira/HammerBuildAnimation.h"
#include "games/velmira/IntroManager.h"
#include "games/velmira/Speaker.h"

namespace velmira {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, GameManager, BuildAnchor, BuildWindow, HammerBuildAnimation, IntroManager, Speaker>();
}

std::vector<kit::Game> Games() {
    return {{"velmira_map", shared::Folders("velmira"), "VelmiraMap_RootScene", "mock_dto", AddComponents}};
}

}
