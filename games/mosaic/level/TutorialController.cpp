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

void TutorialController::Stop() {
    EndWaitingTasks();
    hand->Hide();
}

Task<> TutorialController::Wait() {
    co_await Seconds(introPlayed ? idleDelay : introIdleDelay);
    // The level's first words are still being spoken.
    if (!std::exchange(introPlayed, true) && triangle) shared::Voice::Of(*this).Say("tutor", shared::Busy::Wait);
    ShowHint();
}

void TutorialController::ShowHint() {
    wrongActions = 0;
    hand->Drag(way);
}

}
