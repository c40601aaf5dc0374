// The start screen's button for the support chat.
#pragma once
#include "engine/animator/Animator.h"
#include "engine/canvas/Button.h"

namespace app {

class SupportController : public engine::Companion {
public:
    // Every opening is followed by a closing, also if the chat never came up: start-up waits for it.
    static inline engine::Event<> MessengerOpened, MessengerClosed;

    // It ends with the button at the latest.
    SupportController(engine::Button& supportButton, engine::Animator& animator, engine::Object& vertButtonAnchor,
                      engine::Object& horizButtonAnchor);

    // The delay counts in whole seconds.
    engine::Task<> ShowButton(bool isVerticalOrientation, float delay);
    void HideButton();
    // Does nothing while the chat is open.
    void OpenMessenger();

private:
    engine::Ref<engine::Button> _supportButton;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Object> vertButtonAnchor, horizButtonAnchor;
    engine::Task<> visit;
    bool shown = false;
};

}
