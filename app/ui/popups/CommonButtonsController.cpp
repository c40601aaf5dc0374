/*
 * Puts an overlay with a back button over a game and passes its taps to the controller's handler.
 * TryCreateButtonsScreen must come first: it finds or spawns the overlay, shows it and subscribes.
 * CloseButtonsScreen stops listening before it closes the overlay.
 */
#include "app/ui/popups/CommonButtonsController.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/screens/UIManager.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void UICommonButtonsScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_backButton", _backButton);
}

void UICommonButtonsScreen::Subscribe() {
    BaseScreen::Subscribe();
    Forward(_backButton->clicked, BackButtonClicked);
}

void CommonButtonsController::TryCreateButtonsScreen() {
    if (!UIManager::Instance) return;
    _buttonsScreen =
        UIManager::Instance->GetOrSpawn<UICommonButtonsScreen>(GlobalSettingsProvider::Instance->CommonButtonsScreenName());
    if (!_buttonsScreen) return;
    _buttonsScreen->Show();
    // An overlay taken over from before may have its button hidden.
    SetBackButtonActive(true);
    SubscribeButtons();
}

void CommonButtonsController::CloseButtonsScreen() {
    UnsubscribeButtons();
    if (const auto screen = std::exchange(_buttonsScreen, nullptr)) screen->Close();
}

void CommonButtonsController::SetBackButtonActive(bool state) {
    if (_buttonsScreen) _buttonsScreen->SetBackButtonActive(state);
}

Ref<Object> CommonButtonsController::GetBackButtonObject() const {
    return _buttonsScreen ? &_buttonsScreen->GetBackButtonObject() : nullptr;
}

void CommonButtonsController::SubscribeButtons() {
    // The new subscription takes the old one's place, so a second call does not double the
    // handler.
    if (_buttonsScreen && _backButtonAction) listening = _buttonsScreen->BackButtonClicked.Subscribe(_backButtonAction);
}

}
