// Tells why signing in or loading failed. Of its buttons it shows those that somebody listens to.
#pragma once
#include "app/ui/windows/UIWindowBase.h"

namespace app {

enum class FailReason { Authorization, Offline, CatalogConfigFetchFailed, SignInRefused };

class OnboardingFailWindow : public UIWindowBase {
public:
    engine::Event<> LoginClicked, GamesClicked, HelpClicked, CloseClicked, PortraitClicked;

    // For analytics.
    static std::string GetReasonString(FailReason reason);
    static bool RequiresDifferentAccount(FailReason reason) { return reason == FailReason::Authorization; }

    using UIWindowBase::Initialize;
    void Initialize(FailReason failReason, const engine::Sprite& portrait = {});
    // In place of the usual advice.
    void SetText(const std::string& text);
    void SetUserPortrait(const engine::Sprite& portrait);
    FailReason Reason() const { return reason; }
    void Started() override;

private:
    void RegisterElements() override;

    FailReason reason{};
};

// The same as a popup, over the catalog.
class PaywallFailWindow : public OnboardingFailWindow {};

}
