#include "games/memory/Games.h"
#include "engine/scene/Components.h"
#include "games/memory/GameLoop.h"
#include "games/memory/GameMenu.h"
#include "games/memory/GameSettings.h"
#include "games/memory/MatchCell.h"
#include "games/memory/Root.h"
#include "games/memory/Sides.h"
#include "games/memory/Spark.h"
#include "games/shared/Shared.h"

namespace memory {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<Root, GameLoop, GameMenu, GameSettings, MatchCell, MatchCellMouseCollider, Sides, Spark>();
}

std::vector<kit::Game> Games() {
    return {{"memory", shared::Folders("memory"), "MemoryScene", "Memory/mock_dto", AddComponents}};
}

}
