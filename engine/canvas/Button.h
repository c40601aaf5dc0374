// Raises `clicked`, and calls an operation that the file names. It works on rectangles, sprites and colliders alike.
#pragma once
#include "engine/canvas/Control.h"

namespace engine {

class Button : public Control {
public:
    Event<> clicked;

    std::string calls;          // see SettingList::Operation
    Ref<Object> target;         // none: the nearest object from here upwards that has the operation
    float pressedScale = 1.06f; // it grows: shrinking would slip from under a finger at its rim

    void Settings(SettingList& list) override;
    void Disabled() override;
    void LateUpdate() override;
    void Released(Touch&) override { Settle(); }
    void Clicked(Touch&) override { Click(); }

    // As if it were tapped.
    void Click();

private:
    void Settle();
    void CallOperation();

    std::optional<Vector> restingScale; // while it is held
};

}
