// The app's small screens: messages, popups with a button, and what is shown while it waits.
#pragma once
#include "app/ui/controls/LinkLabels.h"
#include "app/ui/screens/BaseScreen.h"

namespace app {

// A line of text that goes after a while, or at any touch.
class UIMessageWindowScreen : public BaseScreen {
public:
    // With the text of a critical message.
    static inline engine::Event<const std::string&> OnShowMessage;

    void Settings(engine::SettingList& list) override;

    void InitScreen(const std::string& message, bool isCritical);
    std::string Text() const { return _textMessage ? _textMessage->text : ""; }
    using BaseScreen::Show;
    // A time of 0 or less leaves it as it was.
    void Show(float showTime);

private:
    void Subscribe() override;
    void OnAnimationShowBegin(UIScreenBase& screen) override;
    void OnAnimationShowEnd(UIScreenBase& screen) override;

    engine::Ref<engine::Label> _textMessage;
    float _showTime = 3;
    engine::Tween hideAfterTime;
};

// A game's lock never reaches the app's screens, so its button always answers.
class UIPopupOneButton : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;

    void Init(const std::string& text, const std::string& buttonText, std::function<void()> onClickCallback);
    // Over a locked game (kit::IGameInputLock) it releases one level of the lock, and its button another.
    void Show() override;

private:
    void Subscribe() override;
    void OnButtonClick();

    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Label> _buttonText, _text;
    std::function<void()> _onClickCallback;
    bool _isWasLocked = false;
};

// Asks a parent to agree. A link closes it; OK does only what its delegate does.
class UIPopupDataProcessingConsent : public BaseScreen {
public:
    // Gets the link's id. The popup opens no link itself: the parental gate comes first.
    std::function<void(const std::string&)> LinkPress;
    engine::Ref<engine::Button> OkButton;

    void Settings(engine::SettingList& list) override;
    void SetOkButtonDelegate(std::function<void()> onClickAction);
    void Show() override;

private:
    void Subscribe() override;
    void OnLinkPress(const std::string& linkId);

    engine::Ref<engine::Label> _titleText, _descriptionText, _okButtonText;
    engine::Ref<HyperlinkedTextMeshPro> _hyperlinkText;
};

// Tells what is new. Its button is the close button.
class UIUpdatePopupScreen : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override;

private:
    engine::Ref<engine::Label> _headerText, _mainText, _list1Text, _list2Text, _list3Text, _buttonText;
};

// See UIManager::ShowWaitingScreen.
class UIWaitingScreen : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override;

private:
    engine::Ref<engine::Label> _title;
};

// The bubble that grows over the screen before a scene is loaded.
class UILoadingBubble : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override;
    void Close() override;
    void SetImageActive(bool state);

private:
    void FadeImage(float from, float to, float seconds, float delay);

    engine::Ref<engine::Drawable> _image;
    float _showImageAlphaTime = 0, _showImageAlphaDelay = 0, _hideImageAlphaTime = 0, _hideImageAlphaDelay = 0;
    engine::Tween fade;
};

}
