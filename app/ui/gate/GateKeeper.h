// What both parental gates share: digits from the computer's keyboard, and a rest after wrong answers.
#pragma once
#include "engine/scene/Scope.h"

namespace app {

// There is one for all gates, so that closing a gate shortens no rest.
class GateKeeper : public engine::System {
public:
    using System::System;
    static GateKeeper& Get();

    // A gate hears nothing while it lies behind a shade.
    static void HearDigits(engine::Component& gate, std::function<void(int)> enter);

    // Each wrong answer doubles the next rest.
    void Answered(bool right);
    // A digit came during the rest, which begins anew: whoever hammers waits, and a parent who takes over is soon let in.
    void Disturb();
    double RestLeft() const;

private:
    double length = 0, end = 0;
};

// Ends when the gates may ask again, which is mostly at once. Until then `show` gets a text to put up.
engine::Task<> AwaitRest(engine::Owner& gate, std::function<void(const std::string&)> show);

}
