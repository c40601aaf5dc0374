#include "app/accounts/timer/TimerController.h"
#include "app/accounts/TwoLocalsLabel.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;
using common::EventParameters;

namespace app {

namespace events = ActivityBlockerAnalyticsEvents;

void ActivityElement::Settings(SettingList& list) {
    list("Name", Name)("Sprite", Sprite);
}

void Activity::Settings(SettingList& list) {
    list("Title", Title)("Subtitle", Subtitle)("ActivityElements", ActivityElements);
}

void TimerController::Settings(SettingList& list) {
    list("activities", activities)("plate", plate)("settingsPanel", settingsPanel)("timeIsOverPanel", timeIsOverPanel);
    list.Operation("OnPlateClick", [this] { OnPlateClick(); });
    list.Operation("Cancel", [this] { Cancel(); });
    list.Operation("CloseSettings", [this] { CloseSettings(); });
    list.Operation("CloseTimeIsOver", [this] { CloseTimeIsOver(); });
}

void TimerController::Initialize(ShowParentalGate showGate) {
    gate = std::move(showGate);
    countdown.Resume(GetClock().realTime);
    Update();
}

void TimerController::Update() {
    countdown.Tick(GetClock().realTime);
    if (blocked || !countdown.IsOver()) return;
    SetState(TimerState::TimeIsOver);
    SetBlocked(true);
}

void TimerController::ShowTimerPlateView(Ref<Camera> camera) {
    plate->camera = camera;
    plate->mode = camera ? CanvasMode::Camera : CanvasMode::Screen;
    plateWanted = true;
    ShowViews();
}

void TimerController::HideTimerPlateView() {
    plateWanted = false;
    if (state == TimerState::Settings) CloseSettings(); // a child comes next, whoever opened them
    ShowViews();
}

void TimerController::Start(int minutes) {
    const std::string slot = CurrentActivity ? CurrentActivity->Name.GetLocalizedItem(AppLanguage()) : "default";
    Report(countdown.IsActive() ? "Reset" : "Set", {{"SettingsTime", 60.f * float(minutes)}, {"SettingsSlotName", slot}});
    countdown.Start(minutes, GetClock().realTime);
    if (blocked) SetBlocked(false);
}

void TimerController::Cancel() {
    Report("Cancel");
    countdown.Cancel();
    SetBlocked(false);
}

void TimerController::OnPlateClick() {
    EventParameters tap{{"Scene", events::Scene}, {"State", countdown.IsActive() ? "On" : "Off"}};
    if (countdown.IsActive()) tap.emplace_back("TimeLeft", countdown.TimeLeft());
    events::TimerTapEvent.Raise(tap);
    BehindGate([this] { SetState(TimerState::Settings); });
}

void TimerController::CloseSettings() {
    SetState(blocked ? TimerState::TimeIsOver : TimerState::Clock);
    Report("Close");
}

void TimerController::CloseTimeIsOver() {
    BehindGate([this] {
        SetState(TimerState::Clock);
        Cancel();
    });
}

void TimerController::BehindGate(std::function<void()> action) {
    const auto passed = [self = Ref(*this), action = std::move(action)] {
        if (self) action();
    };
    gate([] {}, passed, "Timer");
}

void TimerController::SetState(TimerState to) {
    if (std::exchange(state, to) == to) return;
    ShowViews();
    if (to == TimerState::Settings) Report("Start");
    if (to == TimerState::TimeIsOver)
        events::BlockByTimerEvent.Raise(events::Scene.empty() ? EventParameters{} : EventParameters{{"Scene", events::Scene}});
}

// The flag comes first: those who hear of it ask IsBlocked before they let a game go on.
void TimerController::SetBlocked(bool on) {
    blocked = on;
    BlockedChanged.Raise(on);
}

void TimerController::ShowViews() {
    settingsPanel->SetActive(state == TimerState::Settings);
    timeIsOverPanel->SetActive(state == TimerState::TimeIsOver);
    plate->object->SetActive(plateWanted && (state == TimerState::Invalidated || state == TimerState::Clock));
}

void TimerController::Report(const char* action, const EventParameters& more) const {
    EventParameters event{{"Action", action}, {"State", countdown.IsActive() ? "On" : "Off"}};
    event.insert(event.end(), more.begin(), more.end());
    events::TimerEvent.Raise(event);
}

}
