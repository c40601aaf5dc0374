// The play-time limit as the app sees it: it makes the timer, shows its plate, and tells when games must pause.
#pragma once
#include "app/accounts/timer/TimerController.h"
#include "common/services/ITimerWrapper.h"

namespace app {

class TimerInitializer : public engine::Owner, public common::ITimerWrapper {
public:
    static inline TimerInitializer* Instance = nullptr;

    TimerInitializer();
    ~TimerInitializer() override;

    // True when games must pause, false when they may go on.
    engine::Event<bool> PauseChanged;

    // The timer lasts across scenes and restarts; a second call does nothing.
    void Initialize(ShowParentalGate showGate);
    void ShowTimerWidget(engine::Ref<engine::Camera> camera);
    void HideTimerWidget();
    // A panel that only a parent lifts covers all that there is. Nothing may appear before it, nor hear anything behind it.
    static bool PlayIsOver() { return Instance && Instance->IsBlocked(); }
    bool IsBlocked() const override { return controller ? controller->IsBlocked() : overAtStart; }

private:
    engine::Ref<TimerController> controller;
    bool overAtStart = false; // start-up makes the timer some frames late
};

}
