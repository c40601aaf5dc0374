/*
 * Brings the support button up after a delay, hides it again, and turns a press into one visit to
 * the chat, reported by an event at either end.
 */
#include "app/ui/start/SupportController.h"
#include "app/ui/start/ISupportMessenger.h"
#include "engine/canvas/Rect.h"

using namespace engine;

namespace app {

// Nobody's, so that the closing is reported even if the button has gone by then.
static Task<> VisitAndReport() {
    SupportController::MessengerOpened.Raise();
    co_await VisitSupportMessenger(Unowned(), "");
    SupportController::MessengerClosed.Raise();
}

SupportController::SupportController(Button& supportButton, Animator& animator, Object& vertButtonAnchor,
                                     Object& horizButtonAnchor)
    : Companion(supportButton), _supportButton(supportButton), animator(animator), vertButtonAnchor(vertButtonAnchor),
      horizButtonAnchor(horizButtonAnchor) {
    supportButton.clicked.Subscribe(*this, &SupportController::OpenMessenger);
}

Task<> SupportController::ShowButton(bool isVerticalOrientation, float delay) {
    // A delay of 5.9 waits 5 seconds.
    co_await Seconds(std::trunc(delay));
    _supportButton->object->SetParent(isVerticalOrientation ? *vertButtonAnchor : *horizButtonAnchor, Object::Keep::Local);
    animator->Play("ShowAnimation");
    shown = true;
}

void SupportController::HideButton() {
    // Ends a ShowButton that is still waiting, so a button hidden early doesn't come up later. In
    // that case shown is still false, and the hiding animation is left out too.
    EndWaitingTasks();
    if (std::exchange(shown, false)) animator->Play("HideAnimation");
}

void SupportController::OpenMessenger() {
    // One visit at a time, so openings and closings come in pairs and never overlap for this
    // button.
    if (visit.Done()) visit = VisitAndReport();
}

}
