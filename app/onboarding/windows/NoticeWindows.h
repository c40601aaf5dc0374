// The windows that only turn taps into events. Their looks and texts are their templates'.
#pragma once
#include "app/onboarding/windows/SlidingPopup.h"

namespace app {

class StartWindow : public UIWindowBase {
public:
    engine::Event<> StartClicked;

private:
    void RegisterElements() override;
};

class ForceUpdateWindow : public UIWindowBase {
public:
    engine::Event<> UpdateClicked, HelpClicked;

private:
    void RegisterElements() override;
};

class DeviceLimitWindow : public UIWindowBase {
public:
    engine::Event<> TryAgainClicked, HelpClicked;
    engine::Event<> GamesClicked; // its button shows only if somebody listens

    void Started() override;

private:
    void RegisterElements() override;
};

class NoInternetPopup : public SlidingPopup {
    void RegisterElements() override;
    void LocalizeElements() override;
};

}
