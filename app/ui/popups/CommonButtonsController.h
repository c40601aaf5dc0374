// The back button that lies over a running game.
#pragma once
#include "app/ui/screens/BaseScreen.h"

namespace app {

class UICommonButtonsScreen : public BaseScreen {
public:
    engine::Event<> BackButtonClicked;

    void Settings(engine::SettingList& list) override;
    void SetBackButtonActive(bool state) { GetBackButtonObject().SetActive(state); }
    engine::Object& GetBackButtonObject() const { return *_backButton->object; }

private:
    void Subscribe() override;

    engine::Ref<engine::Button> _backButton;
};

// A game's runner has one. Its handler is called once for a tap, and never after its end; the overlay stays until it is closed.
class CommonButtonsController {
public:
    explicit CommonButtonsController(std::function<void()> backButtonAction) : _backButtonAction(std::move(backButtonAction)) {}

    // Takes the open overlay or opens one, shows its button and listens to it.
    void TryCreateButtonsScreen();
    void CloseButtonsScreen();
    // These do nothing without an overlay.
    void SetBackButtonActive(bool state);
    engine::Ref<engine::Object> GetBackButtonObject() const;
    void SubscribeButtons();
    void UnsubscribeButtons() { listening.End(); }

private:
    std::function<void()> _backButtonAction;
    engine::Ref<UICommonButtonsScreen> _buttonsScreen;
    engine::Subscription listening;
};

}
