#include "games/sandbox/Games.h"
#include "engine/scene/Components.h"
#include "games/sandbox/GameLoop.h"
#include "games/sandbox/GameRoot.h"
#include "games/sandbox/InputLoop.h"
#include "games/sandbox/kittens/CatAttachable.h"
#include "games/sandbox/toys/Attractions.h"
#include "games/sandbox/toys/BeachToys.h"
#include "games/sandbox/toys/ParkToys.h"
#include "games/sandbox/toys/Responder.h"
#include "games/sandbox/toys/Water.h"
#include "games/shared/Shared.h"

namespace sandbox {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, GameLoop, MapDrag, InputLoop, Draggable, Attachable, Container, TapHandler, Responder>();
    components.Add<Kitty, CatAnim, CatAttachable, Eatable>();
    components.Add<Attraction, MovableAttraction, SpringControl, Vehicle>();
    components.Add<Drifter, Basket, BubbleStick, PinWheel, FoodCart>();
    components.Add<Fish, FishSpawner, Grill, GrillableObject, Scoop, SandMould, SandShape, FishingRod, Palm>();
}

std::vector<kit::Game> Games() {
    return {{"sandbox1", shared::Folders("sandbox"), "Sandbox_1_0_RootScene", "sandbox1/mock_dto", AddComponents}};
}

}
