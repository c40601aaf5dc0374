/*
 * Shows one failure in a template that holds the elements of all the reasons side by side.
 * Initialize picks a set by its suffix and hides the others, while Started shows the buttons whose
 * events have subscribers. SetText and SetUserPortrait go by the stored reason, so Initialize
 * comes before them.
 */
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "engine/canvas/Image.h"

using namespace engine;

namespace app {

namespace {

struct Look {
    FailReason reason;
    const char *text, *suffix; // of its elements' names
};
// In the order of FailReason, whose value is the index here; a new reason needs its row at the
// same place.
constexpr Look looks[] = {{FailReason::Authorization, "auth_failed", ""},
                          {FailReason::Offline, "offline", "Login"},
                          {FailReason::CatalogConfigFetchFailed, "catalog_config_failed", "VPN"},
                          {FailReason::SignInRefused, "sign_in_refused", "Refused"}};

// Registering and showing the buttons share this list, so a name can't part from its event.
constexpr std::pair<const char*, Event<> OnboardingFailWindow::*> buttons[] = {
    {"LoginButton", &OnboardingFailWindow::LoginClicked},
    {"Games", &OnboardingFailWindow::GamesClicked},
    {"Help", &OnboardingFailWindow::HelpClicked},
    {"ContinueFree", &OnboardingFailWindow::CloseClicked},
    {"TopRight", &OnboardingFailWindow::PortraitClicked}};

}

std::string OnboardingFailWindow::GetReasonString(FailReason reason) {
    return looks[int(reason)].text;
}

void OnboardingFailWindow::RegisterElements() {
    for (const auto& [name, event] : buttons) RegisterVisualElement(name, [this, event] { (this->*event).Raise(); });
    RegisterElementWithHyperlinks("Policy");
}

void OnboardingFailWindow::Started() {
    // A subscriber that comes after this does not bring its button back.
    for (const auto& [name, event] : buttons) UIDocument().Named(name).style.display = (this->*event).HasSubscribers();
    if (!LoginClicked.HasSubscribers()) UIDocument().Named("Games").style.background.reset(); // it is the main one then
}

void OnboardingFailWindow::Initialize(FailReason failReason, const Sprite& portrait) {
    reason = failReason;
    // Offline shows TitleLogin, SubtitleLogin and PictureLogin. The other sets are hidden
    // explicitly, so a second call leaves nothing of the earlier reason.
    for (const Look& look : looks)
        for (const std::string part : {"Title", "Subtitle", "Picture"})
            UIDocument().Named(part + look.suffix).style.display = look.reason == reason;
    UIDocument().Named("Policy").style.display = reason == FailReason::Authorization;
    // Comes after the reason is stored, because the portrait shows only for Offline.
    SetUserPortrait(portrait);
}

void OnboardingFailWindow::SetText(const std::string& text) {
    UIDocument().Named(std::string("Subtitle") + looks[int(reason)].suffix).SetText(text);
}

void OnboardingFailWindow::SetUserPortrait(const Sprite& portrait) {
    Element& element = UIDocument().Named("UserPortrait");
    element.GetImage().sprite = portrait;
    element.style.display = portrait && reason == FailReason::Offline;
}

}
