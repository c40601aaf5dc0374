#include "games/dots/Games.h"
#include "engine/scene/Components.h"
#include "games/dots/Catalog.h"
#include "games/dots/Dot.h"
#include "games/dots/Easel.h"
#include "games/dots/FigurePart.h"
#include "games/dots/GameManager.h"
#include "games/dots/SceneTransitionManager.h"
#include "games/shared/Shared.h"

namespace dots {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameManager, SceneTransitionManager, Easel, FigurePart, Dot, Catalog, CatalogSlot>();
}

std::vector<kit::Game> Games() {
    return {{"dots", shared::Folders("dots"), "Dots_RootScene", "mock_dto", AddComponents}};
}

}
