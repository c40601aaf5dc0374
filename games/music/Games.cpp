#include "games/music/Games.h"
#include "engine/scene/Components.h"
#include "games/music/GameLoop.h"
#include "games/music/Grass.h"
#include "games/music/Hole.h"
#include "games/music/NoteProgress.h"
#include "games/music/Root.h"
#include "games/music/VictoryScreen.h"
#include "games/shared/Shared.h"

namespace music {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<Root, GameLoop, Hole, NoteProgress, Grass, VictoryScreen>();
}

std::vector<kit::Game> Games() {
    return {{"music-cindral", shared::Folders("music"), "Music_GameScene", "mock_dto", AddComponents}};
}

}
