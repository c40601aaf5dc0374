#include "games/mosaic/level/TutorialController.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"

using namespace engine;

namespace mosaic {

void TutorialController::Settings(SettingList& list) {
    list("hand", hand)("introIdleDelay", introIdleDelay)("idleDelay", idleDelay)("maxWrongActions", maxWrongActions);
}

void TutorialController::Offered(Vector from, Vector to, bool isTriangle) {
    way = {from, to};
    triangle = isTriangle;
    wrongActions = 0;
    Wait();
}

void TutorialController::ReturnedToSpawn() {
    if (++wrongActions >= maxWrongActions) ShowHint();
    else Wait();
}

void TutorialController::TeachDragging() {
    shared::Voice::Of(*this).Say("drag_lesson", shared::Busy::Skip);
    ShowHint();
}

void TutorialController::Stop() {
    EndWaitingTasks();
    hand->Hide();
}

Task<> TutorialController::Wait() {
    co_await Seconds(introPlayed ? idleDelay : introIdleDelay);
    if (!std::exchange(introPlayed, true) && triangle) shared::Voice::Of(*this).Say("tutor");
    ShowHint();
}

void TutorialController::ShowHint() {
    wrongActions = 0;
    hand->Drag(way);
}

}
