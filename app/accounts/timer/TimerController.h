// The play-time timer: its countdown, and which of its views is shown. The views below it read all they show from here.
#pragma once
#include "app/accounts/timer/Countdown.h"
#include "app/records/TwoLocalsData.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {
class Camera;
class Canvas;
}

namespace app {

NAMED_ENUM(TimerState, Invalidated, Settings, TimeIsOver, Clock);

// Something to do when the time is over.
struct ActivityElement {
    TwoLocalsData Name;
    engine::Sprite Sprite;
    void Settings(engine::SettingList& list);
};

struct Activity {
    TwoLocalsData Title, Subtitle;
    std::vector<ActivityElement> ActivityElements;
    void Settings(engine::SettingList& list);
};

// Shows the parental gate, and runs one of the two actions.
using ShowParentalGate =
    std::function<void(std::function<void()> closed, std::function<void()> passed, const std::string& where)>;

class TimerController : public engine::Component {
public:
    // True when the time is over, false when a parent has lifted that or cancelled the timer.
    engine::Event<bool> BlockedChanged;

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Goes on with the timer of an earlier run, which may block at once.
    void Initialize(ShowParentalGate showGate);
    // While a panel is open, the plate waits for it to close.
    void ShowTimerPlateView(engine::Ref<engine::Camera> camera);
    // Closes the parents' settings too.
    void HideTimerPlateView();

    void Start(int minutes);
    void Cancel();

    bool IsBlocked() const { return blocked; }
    TimerState State() const { return state; }
    const Countdown& Time() const { return countdown; }
    const std::vector<Activity>& Activities() const { return activities; }
    const ActivityElement* CurrentActivity = nullptr; // none until the parent chooses one

private:
    void OnPlateClick();
    void CloseSettings();
    void CloseTimeIsOver();
    void BehindGate(std::function<void()> action);
    void SetState(TimerState to);
    void SetBlocked(bool on);
    void ShowViews();
    void Report(const char* action, const common::EventParameters& more = {}) const;

    std::vector<Activity> activities;
    engine::Ref<engine::Canvas> plate;
    engine::Ref<engine::Object> settingsPanel, timeIsOverPanel;

    ShowParentalGate gate;
    Countdown countdown;
    TimerState state = TimerState::Invalidated;
    bool blocked = false, plateWanted = false;
};

}
