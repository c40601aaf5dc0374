#include "games/animalpuzzle/Games.h"
#include "engine/scene/Components.h"
#include "games/animalpuzzle/AnimalPortrait.h"
#include "games/animalpuzzle/GameLoop.h"
#include "games/animalpuzzle/Mascot.h"
#include "games/animalpuzzle/PortraitRow.h"
#include "games/animalpuzzle/Root.h"
#include "games/animalpuzzle/TwistImage.h"
#include "games/animalpuzzle/TwistZone.h"
#include "games/shared/Shared.h"

namespace animalpuzzle {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<Root, GameLoop, TwistZone, TwistImage, PortraitRow, AnimalPortrait, Mascot>();
}

std::vector<kit::Game> Games() {
    return {{"animalpuzzle", shared::Folders("animalpuzzle"), "animalpuzzle", "Animalpuzzle/mock_dto", AddComponents}};
}

}
