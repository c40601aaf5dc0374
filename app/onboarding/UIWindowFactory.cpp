/*
 * Puts up a parental gate and a retry popup through the window manager that it was given, and
 * carries the answer back to the caller's actions. What happens at the gate is raised as LogEvent,
 * so that whoever subscribes decides where it goes.
 */
#include "app/onboarding/UIWindowFactory.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/texts/LocalizationUI.h"
#include "common/widgets/UIOrientation.h"

using common::UIOrientation;

namespace app {

UIWindowFactory::~UIWindowFactory() {
    // A newer factory may have taken over Instance by now, and must not lose it when an older one
    // goes.
    if (Instance == this) Instance = nullptr;
}

void UIWindowFactory::SetOrientation(bool horizontal) {
    windows.SetOrientation(horizontal ? UIOrientation::Horizontal : UIOrientation::Vertical);
}

void UIWindowFactory::ShowParentControlPopup(std::function<void()> closeAction, std::function<void()> successAction,
                                             const std::string& where) {
    ParentControlPopup::Ask(windows, *this, [=, this](bool passed) {
        if (const auto& action = passed ? successAction : closeAction) action();
        LogGate(where, passed ? "Enter" : "Close");
    });
    LogGate(where, "Start");
}

void UIWindowFactory::ShowStopped(std::function<void()> tryAgain) {
    // A call while the popup is up is dropped, along with its tryAgain, so the camera is not
    // retained a second time.
    if (windows.GetWindow<PaywallFailWindow>()) return;
    windows.RetainCamera(); // the scene behind it may have none
    const auto popup = windows.Show<PaywallFailWindow>();
    popup->Initialize(FailReason::CatalogConfigFetchFailed);
    popup->SetText(LocalizationUI::StartStopped());
    popup->LoginClicked.Subscribe(*this, [this, popup, tryAgain] {
        windows.ClosePopup(popup);
        windows.ReleaseCamera();
        tryAgain();
    });
}

void UIWindowFactory::LogGate(const std::string& where, const char* action) const {
    LogEvent.Raise("ParentControl", {{"Where", where}, {"Action", action}});
}

}
