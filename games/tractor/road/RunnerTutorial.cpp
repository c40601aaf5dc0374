/*
 * Entering the stretch raises began, and if it teaches, also holds the tractor's speed, zooms the
 * camera in and starts the dragging hand. Changing lanes, leaving a puddle or leaving the stretch
 * then ends the lesson.
 */
#include "games/tractor/road/RunnerTutorial.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"
#include "games/tractor/road/CameraController.h"
#include "games/tractor/vehicle/TractorController.h"

using namespace engine;
using namespace shared;

namespace tractor {

void RunnerTutorial::Settings(SettingList& list) {
    RoadItem::Settings(list);
    list("view", view)("startLine", startLine)("endLine", endLine);
}

void RunnerTutorial::Entered(TractorController& tractor) {
    began.Raise();
    if (!teaches) return;
    Voice::Of(*this).Say("hw_let_tutor_2");
    tractor.HoldSpeed();
    const float x = object->WorldPosition().x;
    FindInScene<CameraController>()->ZoomOn(x, view);
    Hand& hand = *FindInScene<Hand>();
    hand.repeatAfter = 3;
    hand.Drag({{x, startLine}, {x, endLine}});
    tractor.changedLine.Subscribe(*this, &RunnerTutorial::EndTutorial);
    tractor.leftPuddle.Subscribe(*this, &RunnerTutorial::EndTutorial);
}

void RunnerTutorial::EndTutorial() {
    // Several events can lead here; the first clears teaches and the rest return, so the hand and
    // camera are released once.
    if (!std::exchange(teaches, false)) return;
    FindInScene<Hand>()->Hide();
    FindInScene<CameraController>()->ContinueFollow();
}

}
