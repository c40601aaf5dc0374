/*
 * Turns a window's type and the layout flags into the name of a template. Each provider tries its
 * cases from the top and returns at the first match. Whatever matches none goes on to
 * UIWindowProvider, and so does a window whose case also demands `vertical` when that flag is
 * false.
 */
#include "app/onboarding/windows/WindowProviders.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/onboarding/windows/SplashWindow.h"

namespace app {

std::string LintaroWindowProvider::ResolveWindowPath(const std::type_info& type, bool horizontal, bool vertical) {
    // StartWindow gives "lintaroStartV2" only with `vertical`; otherwise it fails every case below
    // too and ends at the base.
    if (type == typeid(StartWindow) && vertical) return "lintaroStartV2";
    if (type == typeid(SplashWindow)) return "lintaroSplashV2";
    if (type == typeid(LoginWaitWindow)) return "lintaroLoginWaitV2";
    if (type == typeid(OnboardingFailWindow) && vertical) return "lintaroVerticalFailV2";
    if (type == typeid(PaywallFailWindow)) return "lintaroFailPopup";
    return UIWindowProvider::ResolveWindowPath(type, horizontal, vertical);
}

std::string OnboardingWindowProvider::ResolveWindowPath(const std::type_info& type, bool horizontal, bool vertical) {
    if (type == typeid(StartWindow) && vertical) return "start";
    if (type == typeid(DeviceLimitWindow) && vertical) return "deviceLimit";
    if (type == typeid(ForceUpdateWindow) && vertical) return "forceUpdate";
    if (type == typeid(LoginWaitWindow)) return "loginWait";
    // Here `horizontal` alone decides: when it is false the vertical template is taken, whatever
    // `vertical` says.
    if (type == typeid(ParentControlPopup)) return horizontal ? "parentControlPopup" : "parentControlVerticalPopup";
    if (type == typeid(BirthDateWindow) && vertical) return "birthDate";
    if (type == typeid(AccountPopup)) return "accountPopup";
    if (type == typeid(NoInternetPopup)) return "noInternetPopup";
    return UIWindowProvider::ResolveWindowPath(type, horizontal, vertical);
}

}
