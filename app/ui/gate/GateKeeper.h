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

    // Shows an answer for a moment, and tells whether it opens the gate. Each that does not doubles the next rest.
    static engine::Task<bool> Judge(engine::Owner& gate, bool isRight, int lastDigit, double seconds);
    // A digit came while none was asked for, as from a child who hammers on the keys. A right answer that is still shown then
    // counts as wrong. During a rest, that begins again but gets no longer, so that a parent who takes over is soon let in.
    void Disturb(int digit);
    double RestLeft() const;

private:
    void Refuse();

    double length = 0, end = 0;
    std::optional<int> lastOfRightAnswer; // a parent may click it twice
};

// Ends when the gates may ask again, which is mostly at once. Until then `show` gets a text to put up.
engine::Task<> AwaitRest(engine::Owner& gate, std::function<void(const std::string&)> show);

}
