/*
 * Leads a user from the stars through a review to the thanks. The controller spawns the container,
 * which swaps its steps through a screen manager of its own and carries the stars and the text
 * between them, because a step is closed before the next is spawned. Fewer than five stars are
 * posted straight from the review step; five pass through the accept popup first. Post then closes
 * the container, and the end of its hiding, or the return from the store, brings the thanks.
 * ScreensClosed marks the end of the flow.
 */
#include "app/ui/rating/RateAppController.h"
#include "app/device/ApplicationHelper.h"
#include "app/ui/rating/RateAppScreens.h"
#include "app/ui/screens/UIManager.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

static constexpr int topRating = 5;

void RateAppContainerScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_backgroundButton", _backgroundButton)("_uiManager", _uiManager)("_id", _id)("_udid", _udid);
    list("_startScreen", _startScreen)("_writeReviewScreen", _writeReviewScreen)("_acceptPopup", _acceptPopup);
}

void RateAppContainerScreen::Subscribe() {
    BaseScreen::Subscribe();
    if (!_uiManager) _uiManager = object->Find<UIScreenManager>();
    _backgroundButton->clicked.Subscribe(*this, &RateAppContainerScreen::Close);
}

void RateAppContainerScreen::Show() {
    BaseScreen::Show();
    ShowStartScreen();
}

void RateAppContainerScreen::Close() {
    CloseCurrentScreen();
    BaseScreen::Close();
}

void RateAppContainerScreen::ShowStartScreen() {
    CloseCurrentScreen();
    const auto screen = _uiManager->Spawn<RateAppStartScreen>(_startScreen);
    if (!screen) return;
    screen->BackButtonClicked.Subscribe(*this, &RateAppContainerScreen::Close);
    // This button chooses no stars, so _starsCount stays as it was, zero at first.
    screen->WriteReviewButtonClicked.Subscribe(*this, [this] { ShowWriteReviewScreen(""); });
    screen->StarsClicked.Subscribe(*this, [this](int stars) {
        _starsCount = stars;
        ShowWriteReviewScreen("");
    });
    screen->Init(GetUserIdText());
    screen->Show();
}

void RateAppContainerScreen::ShowWriteReviewScreen(const std::string& text) {
    CloseCurrentScreen();
    const auto screen = _uiManager->Spawn<RateAppWriteReviewScreen>(_writeReviewScreen);
    if (!screen) return;
    screen->CloseButtonClicked.Subscribe(*this, &RateAppContainerScreen::Close);
    screen->PostButtonClicked.Subscribe(*this, &RateAppContainerScreen::OnPost);
    screen->Init(_starsCount, text);
    screen->Show();
}

void RateAppContainerScreen::OnPost(int stars, const std::string& text) {
    // Both are copied before the popup replaces the review step, since the text refers to that
    // step's own field. Later hands them back to a new one.
    _starsCount = stars;
    _feedbackText = text;
    if (stars == topRating) ShowAcceptPopup();
    else BadRatingPosting.Raise();
}

void RateAppContainerScreen::ShowAcceptPopup() {
    CloseCurrentScreen();
    const auto popup = _uiManager->Spawn<RateAppAcceptPopup>(_acceptPopup);
    if (!popup) return;
    popup->CancelClicked.Subscribe(*this, &RateAppContainerScreen::Close);
    popup->LaterClicked.Subscribe(*this, [this] { ShowWriteReviewScreen(_feedbackText); });
    // Forward falls silent once the container is closing, so a second tap on Ok posts nothing.
    Forward(popup->OkClicked, GoodRatingPosting);
    popup->Init();
    popup->Show();
}

void RateAppController::Settings(SettingList& list) {
    list("_googlePlayUrl", _googlePlayUrl)("_rateAppScreenName", _rateAppScreenName);
    list("_notificationPopupName", _notificationPopupName);
}

void RateAppController::ShowRateAppScreen() {
    if (UIManager::Instance->GetOpenedScreenByName(_rateAppScreenName)) return;
    _rateAppScreen = UIManager::Instance->Spawn<RateAppContainerScreen>(_rateAppScreenName);
    if (!_rateAppScreen) return;
    // The controller outlives its screens. Left true from an earlier round, this would keep a
    // plain close from raising ScreensClosed.
    thanked = false;
    _rateAppScreen->GoodRatingPosting.Subscribe(*this, [this] { Post(true); });
    _rateAppScreen->BadRatingPosting.Subscribe(*this, [this] { Post(false); });
    _rateAppScreen->HideEnd.Subscribe(*this, [this](UIScreenBase&) { OnRateAppScreenClosed(); });
    _rateAppScreen->Show();
}

void RateAppController::Post(bool good) {
    AnalyticsRatingPosted.Raise(_rateAppScreen->StarsCount());
    // The flags are set before Close, so that they stand whenever the hiding ends. With five stars
    // both are set, and whichever comes first, the end of hiding or the regained focus, brings the
    // thanks.
    _notifyOnScreenClose = true;
    _notifyOnAppFocus = good;
    _rateAppScreen->Close();
    if (good) ApplicationHelper::OpenUrl(_googlePlayUrl);
    RatingPosted.Raise();
}

// If the focus has already brought the thanks, their popup ends the flow and nothing is raised
// here.
void RateAppController::OnRateAppScreenClosed() {
    if (_notifyOnScreenClose) SayThankYou();
    else if (!thanked) ScreensClosed.Raise();
}

void RateAppController::FocusChanged(bool focused) {
    if (focused && _notifyOnAppFocus) SayThankYou();
}

void RateAppController::SayThankYou() {
    // Clears both, so that the other trigger finds nothing left to do.
    _notifyOnScreenClose = _notifyOnAppFocus = false;
    const auto popup = UIManager::Instance->Spawn<RateAppNotificationPopup>(_notificationPopupName);
    if (!popup) return ScreensClosed.Raise();
    thanked = true;
    popup->HideEnd.Subscribe(*this, [this](UIScreenBase&) { ScreensClosed.Raise(); });
    popup->Show();
}

}
