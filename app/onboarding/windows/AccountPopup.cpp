/*
 * Fills a sliding popup with an account's data and turns its two buttons into events. Either
 * choice goes through Choose, which raises its event and then slides the popup out.
 */
#include "app/onboarding/windows/AccountPopup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"

using namespace engine;

namespace app {

void AccountPopup::RegisterElements() {
    SlidingPopup::RegisterElements();
    RegisterButton("LogoutButton", [this] { Choose(LogoutClicked); });
    RegisterButton("HelpButton", [this] { Choose(HelpClicked); });
    for (const char* name : {"CloseButtonArea", "Fade", "MainContainer"}) CloseBy(name);
    // Takes a tap on the popup's body and does nothing with it, unlike the three elements above.
    RegisterVisualElement("PopupBackground", [] {});
}

void AccountPopup::Choose(const Event<>& choice) {
    // A second tap while the popup slides out would otherwise raise the event again.
    if (Closing()) return;
    choice.Raise();
    AnimatedClose(&CloseClicked);
}

void AccountPopup::Populate(const AccountViewData& account) {
    const Document& document = UIDocument();
    if (account.Guest) {
        document.Named("UserName").SetText(LocalizeAndReplaceExpressions("account.guest"));
        // For a guest too the button raises LogoutClicked, so whoever listens must know which of
        // the two was offered.
        document.Named("LogoutButton").SetText(LocalizeAndReplaceExpressions("account.sign_in"));
        document.Named("LogoutButton").SetClass("button");
    } else if (!account.UserName.empty()) {
        document.Named("UserName").SetText(account.UserName);
    }
    document.Named("UserEmail").SetText(account.UserEmail);
    document.Named("UserEmail").style.display = !account.UserEmail.empty();
    document.Named("Notice").SetText(account.Notice);
    document.Named("Notice").style.display = !account.Notice.empty();
    document.Named("UserPortrait").GetImage().sprite = account.UserPortrait;
    document.Named("UserPortrait").style.display = bool(account.UserPortrait);
}

}
