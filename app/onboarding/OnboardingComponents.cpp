/*
 * Makes the onboarding's windows, popups and input fields known to the engine's component
 * registry. A new component that a template is to name has to be added to one of these lists, and
 * its header to the includes, since the lists need the type.
 */
#include "app/onboarding/OnboardingComponents.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/FlowAlongScreen.h"
#include "app/onboarding/windows/KidsUIAutoscrolledRow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/onboarding/windows/SplashWindow.h"

namespace app {

void AddOnboardingComponents(engine::Components& components) {
    components.Add<StartWindow, SplashWindow, LoginWaitWindow, BirthDateWindow, ForceUpdateWindow, DeviceLimitWindow>();
    components.Add<OnboardingFailWindow, PaywallFailWindow, ParentControlPopup, AccountPopup, NoInternetPopup>();
    components.Add<FlowAlongScreen, KidsUITextInputField, KidsUIDropdownField, KidsUIAutoscrolledRow>();
}

}
