#include "games/ordering/Games.h"
#include "engine/scene/Components.h"
#include "games/ordering/SyntaxManager.h"
#include "games/shared/Shared.h"

namespace ordering {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<SyntaxManager, SyntaxAudioView, SyntaxTutorialController, Landscape>();
    components.Add<Constellation, Star, Slot, Link>();
}

std::vector<kit::Game> Games() {
    return {{"mg:Syntax", shared::Folders("ordering"), "Syntax", "mock_dto", AddComponents}};
}

}
