#include "app/accounts/timer/TimerInitializer.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "engine/base/Log.h"
#include "engine/scene/Scope.h"

using namespace engine;

namespace app {

static void WarnOfNoPlate(const std::string& operation) {
    LogWarning("[TimerController." + operation + "] _timerPlateView is null. Call Initialize() before ShowTimerPlateView()");
}

TimerInitializer::TimerInitializer() {
    Instance = this;
    Countdown stored;
    stored.Resume(0);
    overAtStart = stored.IsOver();
}

TimerInitializer::~TimerInitializer() {
    if (Instance == this) Instance = nullptr;
}

void TimerInitializer::Initialize(ShowParentalGate showGate) {
    if (controller) return;
    ActivityBlockerAnalyticsEvents::Scene = "AppLoading";
    controller = GetScope().Kept().Add(GetScope().LoadTemplate<TimerController>("Timer/TimerController"));
    controller->BlockedChanged.Subscribe(*this, [this](bool blocked) { PauseChanged.Raise(blocked); });
    controller->Initialize(std::move(showGate));
}

void TimerInitializer::ShowTimerWidget(Ref<Camera> camera) {
    if (controller) controller->ShowTimerPlateView(camera);
    else WarnOfNoPlate("ShowTimerPlateView");
}

void TimerInitializer::HideTimerWidget() {
    if (controller) controller->HideTimerPlateView();
    else WarnOfNoPlate("HideTimerPlateView");
}

}
