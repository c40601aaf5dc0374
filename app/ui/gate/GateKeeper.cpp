/*
 * Passes digits from the computer's keyboard to a gate in view, and makes every wrong answer cost
 * a rest that grows. Judge notes the last digit of a right answer, waits, and opens only if
 * Disturb has not cleared that note meanwhile. Refuse moves the end of the rest, which AwaitRest
 * shows as seconds left.
 */
#include "app/ui/gate/GateKeeper.h"
#include "app/texts/LocalizationUI.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace app {

static constexpr double firstRest = 0.6, longestRest = 60, secondsToForget = 600; // a parent waits, too

GateKeeper& GateKeeper::Get() {
    return Engine::Current().Get<GateKeeper>();
}

void GateKeeper::HearDigits(Component& gate, std::function<void(int)> enter) {
    Engine::Current().Get<Input>().typed.Subscribe(gate, [&gate, enter](const std::string& text) {
        if (Engine::Current().Get<TouchRouter>().BehindShade(*gate.object)) return;
        for (const char one : text)
            if (one >= '0' && one <= '9') enter(one - '0');
    });
}

// Refused at once, before anybody can close the gate.
Task<bool> GateKeeper::Judge(Owner&, bool isRight, int lastDigit, double seconds) {
    GateKeeper& keeper = Get();
    keeper.lastOfRightAnswer = isRight ? std::optional(lastDigit) : std::nullopt;
    if (!isRight) keeper.Refuse();
    co_await RealSeconds(seconds);
    const bool opens = std::exchange(keeper.lastOfRightAnswer, {}).has_value();
    if (opens) keeper.length = 0;
    co_return opens;
}

void GateKeeper::Refuse() {
    const double now = GetClock().realTime;
    // From a length of 0 the clamp gives 0.6, then 1.2, 2.4 and so on to 38.4 and 60. The old
    // length counts until 600 s after the last rest ended.
    length = now > end + secondsToForget ? firstRest : std::clamp(2 * length, firstRest, longestRest);
    end = now + length;
}

void GateKeeper::Disturb(int digit) {
    // The same digit again is a second click on the right answer, and does not spoil it.
    if (lastOfRightAnswer && lastOfRightAnswer != digit) {
        lastOfRightAnswer.reset();
        Refuse();
    } else if (RestLeft() > 0) {
        end = GetClock().realTime + length;
    }
}

double GateKeeper::RestLeft() const {
    return std::max(end - GetClock().realTime, 0.);
}

Task<> AwaitRest(Owner&, std::function<void(const std::string&)> show) {
    for (const GateKeeper& keeper = GateKeeper::Get(); keeper.RestLeft() > 0; co_await NextFrame())
        show(Format(LocalizationUI::ParentControlRest(), int(std::ceil(keeper.RestLeft()))));
}

}
