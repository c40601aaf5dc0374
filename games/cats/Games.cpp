/*
 * Offers the cats to the rest of the program as a list holding a single game. The entry gives its
 * folders and scene, and carries AddComponents as a function, so the component types are
 * registered when that is called and not when the list is built.
 */
#include "games/cats/Games.h"
#include "engine/scene/Components.h"
#include "games/cats/GameRoot.h"
#include "games/cats/level/AudioTextSequencer.h"
#include "games/cats/level/BubbleFace.h"
#include "games/cats/level/CatsLevel.h"
#include "games/cats/level/MonsterDetector.h"
#include "games/cats/level/SpeechBubbleView.h"
#include "games/cats/sound/CatsAudioView.h"
#include "games/shared/Shared.h"
#include "games/shared/scenery/Surfaces.h"

namespace cats {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, CatsAudioView, CatsLevel>();
    components.Add<Monster, MonsterView, MonsterDetector, AudioTextSequencer, SpeechBubbleView>();
    components.Add<Bubble, BubbleFace, Slot, shared::CgincInitializer>();
}

std::vector<kit::Game> Games() {
    return {{"cats_3", shared::Folders("cats"), "CatsRootScene", "CatsMinigames/mock_dto", AddComponents}};
}

}
