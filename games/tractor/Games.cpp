#include "games/tractor/Games.h"
#include "engine/scene/Components.h"
#include "games/shared/Shared.h"
#include "games/tractor/GameLoop.h"
#include "games/tractor/GameRoot.h"
#include "games/tractor/MusicController.h"
#include "games/tractor/road/CameraController.h"
#include "games/tractor/road/DepthSorter.h"
#include "games/tractor/road/LevelGenerator.h"
#include "games/tractor/road/Pickups.h"
#include "games/tractor/road/ProgressBar.h"
#include "games/tractor/road/RunnerTutorial.h"
#include "games/tractor/stations/ColoringBucket.h"
#include "games/tractor/stations/FarmMiniGame.h"
#include "games/tractor/stations/FuelMiniGame.h"
#include "games/tractor/stations/LinePhysics.h"
#include "games/tractor/stations/WashingMiniGame.h"
#include "games/tractor/stations/WheelChangeMiniGame.h"
#include "games/tractor/vehicle/Animal.h"
#include "games/tractor/vehicle/RunnerInputController.h"
#include "games/tractor/vehicle/TractorController.h"

namespace tractor {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, GameLoop, MusicController>();
    components.Add<TractorController, TractorVisuals, RunnerInputController, Animal>();
    components.Add<LevelGenerator, TiledObject, SpawnRandomizer, CameraController, ProgressBar, DepthSorter>();
    components.Add<FoodPickup, MagnetPickup, DandelionPickup, Puddle, RunnerTutorial>();
    components.Add<FarmMiniGame, ColoringBucket, WashingMiniGame, FuelMiniGame, WheelChangeMiniGame>();
    components.Add<Tool, ToolsPanel, ContinueButton, LinePhysics>();
}

std::vector<kit::Game> Games() {
    return {{"HW_runner", shared::Folders("tractor"), "TractorRoot", "Tractor/mock_dto", AddComponents}};
}

}
