// The windows that are shown while something loads: a spinner and, if the template has a "Bunny", the logo in its place.
#pragma once
#include "app/ui/windows/ActivitySpinner.h"
#include "app/ui/windows/UIWindowBase.h"

namespace app {

class WaitingWindow : public UIWindowBase {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;

protected:
    void RegisterElements() override;

private:
    engine::Template<> logoAnimation;
    std::optional<ActivitySpinner> spinner;
};

class LoginWaitWindow : public WaitingWindow {};

class SplashWindow : public WaitingWindow {
public:
    engine::Task<> ShowHelpButtonAfterDelay(float seconds, std::function<void()> helpCallback);
};

}
