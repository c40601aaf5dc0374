// The play-time timer without the app: no parental gate, and no game to pause.
#pragma once
#include "app/accounts/timer/TimerController.h"
#include "engine/scene/Scope.h"

namespace app {

class TimerStandalone : public engine::Component {
public:
    void Started() override {
        TimerController& timer = object->Add(GetScope().LoadTemplate<TimerController>("Timer/TimerController"));
        timer.Initialize([](auto /*closed*/, auto passed, auto& /*where*/) { passed(); });
        timer.ShowTimerPlateView(nullptr);
    }
};

}
