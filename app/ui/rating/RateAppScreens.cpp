/*
 * Fills the rating steps with localized texts and turns what their parts report into events of
 * their own. The caller spawns a step, subscribes to it, calls Init where there is one, and then
 * Show. Apart from the base's close button, a tap closes nothing here; the listener decides what
 * follows. The review step keeps the latest stars and reads the text only when it is posted, while
 * its field controller follows the keyboard frame by frame.
 */
#include "app/ui/rating/RateAppScreens.h"
#include "app/texts/LocalizationUI.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void RateAppInputFieldController::Settings(SettingList& list) {
    list("_inputField", _inputField)("_keyboardPivot", _keyboardPivot)("_screen", shift.screen);
}

void RateAppInputFieldController::Created() {
    _inputField->changed.Subscribe(*this, [this](const std::string& text) { TextChanged.Raise(text); });
    _inputField->submitted.Subscribe(*this, [this](const std::string&) { ResetAllValues(); });
}

void RateAppInputFieldController::Update() {
    // Asked on each update, as the keyboard's height can change while the field is in use.
    shift.Follow(*_inputField, *_keyboardPivot, Engine::Current().Get<Display>().keyboardHeight);
}

void RateAppInputFieldController::InitInputField(int charactersLimit, const std::string& text) {
    _inputField->limit = charactersLimit;
    // An empty text leaves the field untouched, so it cannot be cleared this way.
    if (!text.empty()) _inputField->SetText(text);
}

void RateAppStartScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_backButton", _backButton)("_writeReviewButton", _writeReviewButton)("_starsToggle", _starsToggle);
    list("_appDescriptionText", _appDescriptionText)("_companyNameText", _companyNameText);
    list("_hasPaidContentText", _hasPaidContentText);
    list("_rateAppText", _rateAppText)("_shareOpinionText", _shareOpinionText)("_writeReviewText", _writeReviewText);
    list("_idText", _idText);
}

void RateAppStartScreen::Subscribe() {
    BaseScreen::Subscribe();
    // Through Forward, a tap on a step that is already closing is swallowed.
    Forward(_backButton->clicked, BackButtonClicked);
    Forward(_writeReviewButton->clicked, WriteReviewButtonClicked);
    Forward(_starsToggle->OnSetStars, StarsClicked);
}

void RateAppStartScreen::Init(const std::string& userId) {
    _appDescriptionText->text = LocalizationUI::RateAppStartScreenAppDescriptionText();
    _companyNameText->text = LocalizationUI::RateAppStartScreenCompanyName();
    _hasPaidContentText->text = LocalizationUI::RateAppStartScreenHasPaidContentText();
    _rateAppText->text = LocalizationUI::RateAppStartScreenRateAppText();
    _shareOpinionText->text = LocalizationUI::RateAppStartScreenShareOpinionText();
    _writeReviewText->text = LocalizationUI::RateAppStartScreenWriteReviewText();
    // Without an id the line is blank, rather than a sentence with a gap.
    _idText->text = userId.empty() ? "" : Format(LocalizationUI::RateAppStartScreenIdText(), userId);
}

void RateAppWriteReviewScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_postReviewButton", _postReviewButton)("_starsToggle", _starsToggle)("_inputFieldController", _inputFieldController);
    list("_counterText", _counterText)("_characterLimit", _characterLimit);
    list("_appDescriptionText", _appDescriptionText)("_rateAppText", _rateAppText)("_postReviewText", _postReviewText);
}

void RateAppWriteReviewScreen::Subscribe() {
    BaseScreen::Subscribe();
    _starsToggle->OnSetStars.Subscribe(*this, [this](int stars) { _starsCount = stars; });
    _inputFieldController->TextChanged.Subscribe(*this, &RateAppWriteReviewScreen::Count);
    // Forward passes on the same arguments, but here a click becomes stars and text, so the
    // closing check is made by hand. It stops a quick second tap from posting twice.
    _postReviewButton->clicked.Subscribe(*this, [this] {
        if (!IsClosing()) PostButtonClicked.Raise(_starsCount, _inputFieldController->Text());
    });
}

void RateAppWriteReviewScreen::Init(int starsCount, const std::string& text) {
    // Lighting the stars raises no event, so the count is stored here as well. Given 4, stars 1 to
    // 4 are lit, and posting at once sends 4.
    _starsToggle->ForceSetStar(_starsCount = starsCount);
    _inputFieldController->InitInputField(_characterLimit, text);
    // Counted here because an empty text changes nothing in the field. The counter then reads 0 /
    // 100 with the default limit.
    Count(text);
    _appDescriptionText->text = LocalizationUI::RateAppWriteReviewScreenAppDescriptionText();
    // The same text as on the start step, so changing it changes both.
    _rateAppText->text = LocalizationUI::RateAppStartScreenRateAppText();
    _postReviewText->text = LocalizationUI::RateAppWriteReviewScreenPostText();
}

void RateAppWriteReviewScreen::Count(const std::string& text) {
    _counterText->text = Format("{0} / {1}", CharacterCount(text), _characterLimit);
}

void RateAppAcceptPopup::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_cancelButton", _cancelButton)("_laterButton", _laterButton)("_okButton", _okButton);
    list("_captionText", _captionText)("_cancelText", _cancelText)("_laterText", _laterText)("_okText", _okText);
}

void RateAppAcceptPopup::Subscribe() {
    BaseScreen::Subscribe();
    Forward(_cancelButton->clicked, CancelClicked);
    Forward(_laterButton->clicked, LaterClicked);
    Forward(_okButton->clicked, OkClicked);
}

void RateAppAcceptPopup::Init() {
    _captionText->text = LocalizationUI::RateAppAcceptPopupCaption();
    _cancelText->text = LocalizationUI::RateAppAcceptPopupCancelButton();
    _laterText->text = LocalizationUI::RateAppAcceptPopupLaterButton();
    _okText->text = LocalizationUI::RateAppAcceptPopupOkButton();
}

void RateAppNotificationPopup::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_text", _text)("_notificationTime", _notificationTime);
}

void RateAppNotificationPopup::Show() {
    BaseScreen::Show();
    _text->text = LocalizationUI::RateAppNotificationPopup();
    // The time runs from the start of showing, not from its end.
    CallAfter(*this, _notificationTime, [this] { Close(); });
}

}
