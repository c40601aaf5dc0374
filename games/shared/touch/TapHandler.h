// A short press on a thing. A finger that rests on it does nothing. It needs a TouchArea.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace shared {

class TapHandler : public engine::Component, public engine::Touchable {
public:
    engine::Event<> OnTap;

    bool Pressed(engine::Touch&) override {
        pressedAt = GetClock().time;
        return true;
    }
    void Released(engine::Touch& touch) override {
        if (!touch.cancelled && !touch.unseen && GetClock().time - pressedAt <= DOWN_TAP_THRESHOLD) OnTap.Raise();
    }

private:
    static constexpr double DOWN_TAP_THRESHOLD = 0.33;
    double pressedAt = 0;
};

}
