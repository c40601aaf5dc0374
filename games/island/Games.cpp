#include "games/island/Games.h"
#include "engine/scene/Components.h"
#include "games/island/Building.h"
#include "games/island/BuildingManager.h"
#include "games/island/BuildingPoint.h"
#include "games/island/ChoiceManager.h"
#include "games/island/ChoiceWindow.h"
#include "games/island/Marker.h"
#include "games/island/Replies.h"
#include "games/island/Root.h"
#include "games/shared/Shared.h"

namespace island {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<Root, BuildingManager, BuildingPoint, Building, Marker, ChoiceManager, ChoiceWindow, Replies>();
}

std::vector<kit::Game> Games() {
    return {{"island-cindral-game", shared::Folders("island"), "IslandScene", "IslandGame/mock_dto", AddComponents}};
}

}
