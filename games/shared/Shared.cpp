/*
 * Gives a game the two things it needs to use the shared parts: the folders to look for resources
 * in, and the registration of the shared component types.
 */
#include "games/shared/Shared.h"
#include "engine/scene/Components.h"
#include "games/shared/fireflies/FireflyBoard.h"
#include "games/shared/grid/GridMap.h"
#include "games/shared/hero/Friend.h"
#include "games/shared/hint/CircularSelection.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/lessons/LessonComponents.h"
#include "games/shared/maps/QAButtons.h"
#include "games/shared/report/PlayTime.h"
#include "games/shared/report/Report.h"
#include "games/shared/scenery/Dots.h"
#include "games/shared/terrain/ImageMeshGenerator.h"
#include "games/shared/terrain/Terrain.h"
#include "games/shared/touch/CameraPan.h"
#include "games/shared/touch/Draggable.h"
#include "games/shared/touch/TapHandler.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/tuning/TuningPanel.h"
#include "games/shared/view/CameraFit.h"
#include "games/shared/view/CoverView.h"
#include "games/shared/view/Idling.h"
#include "games/shared/view/LevelStrip.h"
#include "games/shared/view/Parallax.h"
#include "games/shared/visit/SceneSwap.h"

namespace shared {

// For "shapes" this gives games/shapes/resources and then games/shared/resources. Keep the game's
// own folder first, as the header promises that order.
std::vector<std::string> Folders(const std::string& game) {
    return {"games/" + game + "/resources", "games/shared/resources"};
}

// A shared component that scene files are to use has to be registered, either in this list or by a
// function such as AddLessonComponents that is called from it. The bubble types are not named
// here; they have their own AddBubbleComponents.
void AddSharedComponents(engine::Components& components) {
    AddLessonComponents(components);
    components.Add<CameraFit, CoverView, Idling>();
    components.Add<SceneSwap, Report, PlayTime>();
    components.Add<QAButtons>();
    components.Add<FireflyBoard, Firefly, FireflySlot, FireflyLine>();
    components.Add<Hand, CircularSelection, Friend>();
    components.Add<CameraPan, TouchGround, TapHandler>();
    components.Add<LevelStrip, Parallax, Draggable>();
    components.Add<GridMap, Terrain, ImageMeshGenerator>();
    components.Add<Dots>();
    components.Add<DeveloperButtons, TuningPanel>();
}

}
