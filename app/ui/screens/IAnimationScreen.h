// How a screen comes and goes. One such component stands beside each screen.
#pragma once
#include "engine/flow/Event.h"

namespace app {

class UIScreenBase;

class IAnimationScreen {
public:
    virtual ~IAnimationScreen() = default;

    // A show or hide that another one interrupts does not end.
    engine::Event<UIScreenBase&> ShowBegin, ShowEnd, HideBegin, HideEnd;

    // Puts the screen into the pose from which it is shown.
    virtual void InitAnimation(UIScreenBase& screen) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

}
