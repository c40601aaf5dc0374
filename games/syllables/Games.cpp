/*
 * Offers a list with one game, which carries AddComponents as a function for its receiver to call.
 * That function registers the shared components, then those for words, then the three of this
 * game.
 */
#include "games/syllables/Games.h"
#include "engine/scene/Components.h"
#include "games/shared/Shared.h"
#include "games/shared/words/WordComponents.h"
#include "games/syllables/ReadingAudioView.h"
#include "games/syllables/ReadingManager.h"
#include "games/syllables/ReadingTutorialController.h"

namespace syllables {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    shared::AddWordComponents(components);
    components.Add<ReadingManager, ReadingAudioView, ReadingTutorialController>();
}

std::vector<kit::Game> Games() {
    return {{"mg:Read", shared::Folders("syllables"), "Reading", "mock_dto", AddComponents}};
}

}
