#include "app/ui/gate/GateKeeper.h"
#include "app/texts/LocalizationUI.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace app {

static constexpr double firstRest = 0.6, secondsToForget = 600;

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

void GateKeeper::Answered(bool right) {
    const double now = GetClock().realTime;
    if (right || now > end + secondsToForget) length = 0;
    if (right) return;
    length = std::max(firstRest, 2 * length);
    end = now + length;
}

void GateKeeper::Disturb() {
    if (RestLeft() > 0) end = GetClock().realTime + length;
}

double GateKeeper::RestLeft() const {
    return std::max(end - GetClock().realTime, 0.);
}

Task<> AwaitRest(Owner&, std::function<void(const std::string&)> show) {
    for (const GateKeeper& keeper = GateKeeper::Get(); keeper.RestLeft() > 0; co_await NextFrame())
        show(Format(LocalizationUI::ParentControlRest(), int(std::ceil(keeper.RestLeft()))));
}

}
