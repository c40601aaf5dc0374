#include "games/memory/Games.h"
#include "engine/scene/Components.h"
#include "games/memory/AudioController.h"
#include "games/memory/BackgroundScaler.h"
#include "games/memory/GameLoop.h"
#include "games/memory/GameMenu.h"
#include "games/memory/GameSettings.h"
#include "games/memory/MatchCell.h"
#include "games/memory/Spark.h"

namespace memory {

static void AddComponents(engine::Components& components) {
    components
        .Add<AudioController, BackgroundScaler, GameLoop, GameMenu, GameSettings, MatchCell, MatchCellMouseCollider, Spark>();
}

std::vector<kit::Game> Games() {
    return {{"memory", {"games/memory/resources"}, "MemoryScene", "Memory/mock_dto", AddComponents}};
}

}
