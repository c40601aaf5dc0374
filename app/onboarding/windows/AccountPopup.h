// Shows who is signed in, and offers to sign out and to get help. A tap beside it closes it.
#pragma once
#include "app/onboarding/windows/SlidingPopup.h"

namespace app {

struct AccountViewData {
    std::string UserName, UserEmail;
    engine::Sprite UserPortrait;
    bool Guest = false; // the button for signing out then offers to sign in
    std::string Notice; // may be empty
};

class AccountPopup : public SlidingPopup {
public:
    // Each comes first; CloseClicked follows when the popup has slid out.
    engine::Event<> LogoutClicked, HelpClicked;

    void Populate(const AccountViewData& account);

private:
    void RegisterElements() override;
    void Choose(const engine::Event<>& choice);
};

}
