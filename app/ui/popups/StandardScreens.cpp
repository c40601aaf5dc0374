/*
 * Fills and runs the small screens on top of BaseScreen, with texts written at Show or handed in
 * by the caller. A message closes by timer or touch, the button popup also lowers a game's lock,
 * and the loading bubble fades an image and covers the touches below. Handlers that must act once
 * test IsClosing, since a tap can still arrive while a screen closes.
 */
#include "app/ui/popups/StandardScreens.h"
#include "app/texts/LocalizationUI.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"
#include "kit/minigame/IGameInputLock.h"

using namespace engine;

namespace app {

// Labels are optional: a screen laid out without one just leaves that text out.
static void Write(const Ref<Label>& label, std::string text) {
    if (label) label->text = std::move(text);
}

void UIMessageWindowScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_textMessage", _textMessage)("_showTime", _showTime);
}

void UIMessageWindowScreen::Subscribe() {
    BaseScreen::Subscribe();
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, [this](const Touch&) { Close(); });
}

void UIMessageWindowScreen::InitScreen(const std::string& message, bool isCritical) {
    // Without a label nothing can be shown, so a critical message is not announced either.
    if (!_textMessage) return;
    _textMessage->text = message;
    if (isCritical) OnShowMessage.Raise(message);
}

void UIMessageWindowScreen::Show(float showTime) {
    if (showTime > 0) _showTime = showTime;
    Show();
}

void UIMessageWindowScreen::OnAnimationShowBegin(UIScreenBase& screen) {
    hideAfterTime.Stop(); // a new text gets all of its time
    BaseScreen::OnAnimationShowBegin(screen);
}

void UIMessageWindowScreen::OnAnimationShowEnd(UIScreenBase& screen) {
    // Counted from the end of the animation, so the text stands still for the whole time. The
    // timer of an earlier show was stopped at the beginning; otherwise it would close the new text
    // early.
    hideAfterTime = CallAfter(*this, _showTime, [this] { Close(); });
    BaseScreen::OnAnimationShowEnd(screen);
}

void UIPopupOneButton::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_button", _button)("_buttonText", _buttonText)("_text", _text);
}

void UIPopupOneButton::Subscribe() {
    BaseScreen::Subscribe();
    _button->clicked.Subscribe(*this, &UIPopupOneButton::OnButtonClick);
}

void UIPopupOneButton::Init(const std::string& text, const std::string& buttonText, std::function<void()> onClickCallback) {
    Write(_text, text);
    Write(_buttonText, buttonText);
    // Replaces the callback of an earlier Init, so a popup that is reused runs just the last one.
    _onClickCallback = std::move(onClickCallback);
}

void UIPopupOneButton::Show() {
    BaseScreen::Show();
    const auto lock = kit::IGameInputLock::Current;
    // Remembered for the button, which releases its level only if this popup found the game
    // locked. A lock at level 3 goes to 2 here and to 1 at the tap.
    _isWasLocked = lock && lock->IsLocked();
    if (_isWasLocked) lock->UnlockOneLevel();
}

// It closes first, so that a callback which fails again can open the next popup.
void UIPopupOneButton::OnButtonClick() {
    // A second tap during the closing would release another level and run the callback again.
    if (IsClosing()) return;
    if (const auto lock = kit::IGameInputLock::Current; lock && _isWasLocked) lock->UnlockOneLevel();
    Close();
    if (_onClickCallback) _onClickCallback();
}

void UIPopupDataProcessingConsent::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_titleText", _titleText)("_descriptionText", _descriptionText)("_hyperlinkText", _hyperlinkText);
    list("OkButton", OkButton)("_okButtonText", _okButtonText);
}

void UIPopupDataProcessingConsent::Subscribe() {
    BaseScreen::Subscribe();
    if (_hyperlinkText) _hyperlinkText->LinkPress.Subscribe(*this, &UIPopupDataProcessingConsent::OnLinkPress);
}

void UIPopupDataProcessingConsent::SetOkButtonDelegate(std::function<void()> onClickAction) {
    // Each call adds a handler beside the earlier ones, so set the delegate once per popup.
    OkButton->clicked.Subscribe(*this, [this, onClickAction] {
        if (onClickAction && !IsClosing()) onClickAction(); // a double tap agrees once
    });
}

void UIPopupDataProcessingConsent::Show() {
    BaseScreen::Show();
    // Fetched at each Show, so the texts follow the language of that moment.
    Write(_titleText, LocalizationUI::UIPopupDataProcessingConsentTitle());
    Write(_descriptionText, LocalizationUI::UIPopupDataProcessingConsentDescription());
    Write(_hyperlinkText, LocalizationUI::UIPopupDataProcessingConsentHyperlink());
    Write(_okButtonText, LocalizationUI::UIPopupDataProcessingConsentOkButton());
}

void UIPopupDataProcessingConsent::OnLinkPress(const std::string& linkId) {
    if (IsClosing()) return;
    // The handler gets the link before the popup closes, and further presses are then ignored.
    if (LinkPress) LinkPress(linkId);
    Close();
}

void UIUpdatePopupScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_headerText", _headerText)("_mainText", _mainText)("_buttonText", _buttonText);
    list("_list1Text", _list1Text)("_list2Text", _list2Text)("_list3Text", _list3Text);
}

void UIUpdatePopupScreen::Show() {
    BaseScreen::Show();
    Write(_headerText, LocalizationUI::UpdatePopupHeader());
    Write(_mainText, LocalizationUI::UpdatePopupMain());
    Write(_list1Text, LocalizationUI::UpdatePopupList1());
    Write(_list2Text, LocalizationUI::UpdatePopupList2());
    Write(_list3Text, LocalizationUI::UpdatePopupList3());
    Write(_buttonText, LocalizationUI::UpdatePopupOkButton());
}

void UIWaitingScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_title", _title);
}

void UIWaitingScreen::Show() {
    BaseScreen::Show();
    Write(_title, LocalizationUI::Loading());
}

void UILoadingBubble::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_image", _image)("_showImageAlphaTime", _showImageAlphaTime)("_showImageAlphaDelay", _showImageAlphaDelay);
    list("_hideImageAlphaTime", _hideImageAlphaTime)("_hideImageAlphaDelay", _hideImageAlphaDelay);
}

void UILoadingBubble::Show() {
    BaseScreen::Show();
    FadeImage(0.5f, 1, _showImageAlphaTime, _showImageAlphaDelay);
}

void UILoadingBubble::Close() {
    // Closing twice would start the fade anew from full opacity.
    if (IsClosing()) return;
    BaseScreen::Close();
    FadeImage(1, 0, _hideImageAlphaTime, _hideImageAlphaDelay);
}

void UILoadingBubble::SetImageActive(bool state) {
    if (_image) _image->object->SetActive(state);
    if (const auto cover = object->Find<TouchRect>()) cover->SetEnabled(state); // the loading scene is there to be played with
}

void UILoadingBubble::FadeImage(float from, float to, float seconds, float delay) {
    if (!_image) return;
    // This switches the touch cover on as well, also for the fade that closes.
    SetImageActive(true);
    // The old fade must end first, or it would go on setting the alpha. During the delay the image
    // stays at the value of from.
    fade.Stop();
    _image->color.a = from;
    fade = _image->FadeTo(to, seconds, Ease::Linear).After(delay);
}

}
