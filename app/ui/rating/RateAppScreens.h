// The steps of rating the app. Each only shows its texts and reports its buttons; the container leads from one to the next.
#pragma once
#include "app/ui/forms/KeyboardShift.h"
#include "app/ui/rating/ToggleStarGroup.h"
#include "engine/canvas/Label.h"

namespace app {

// A text field that keeps its pivot above the keyboard.
class RateAppInputFieldController : public engine::Component {
public:
    engine::Event<const std::string&> TextChanged;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    // A field can go without being submitted, so the shift is reset here too.
    void Destroyed() override { ResetAllValues(); }

    void InitInputField(int charactersLimit, const std::string& text);
    const std::string& Text() const { return _inputField->text; }
    bool IsFocused() const { return _inputField->Editing(); }
    void ResetAllValues() { shift.Reset(); }

private:
    engine::Ref<engine::TextField> _inputField;
    engine::Ref<engine::Object> _keyboardPivot;
    KeyboardShift shift{0.15f};
};

// The first step. Back, the review button and the stars lead on from it, and none of them closes
// it: the listener does that.
class RateAppStartScreen : public BaseScreen {
public:
    // Comes when the finger is lifted on a star, so sliding from 2 to 4 reports only 4.
    engine::Event<int> StarsClicked;
    engine::Event<> BackButtonClicked, WriteReviewButtonClicked;

    void Settings(engine::SettingList& list) override;
    void Init(const std::string& userId);

private:
    void Subscribe() override;

    engine::Ref<engine::Button> _backButton, _writeReviewButton;
    engine::Ref<ToggleStarGroup> _starsToggle;
    engine::Ref<engine::Label> _appDescriptionText, _companyNameText, _hasPaidContentText, _rateAppText, _shareOpinionText,
        _writeReviewText, _idText;
};

// Its close button is the base's.
class RateAppWriteReviewScreen : public BaseScreen {
public:
    // The text refers to the field's own. A handler that closes this step and needs the text
    // afterwards has to copy it first.
    engine::Event<int /*stars*/, const std::string& /*text*/> PostButtonClicked;

    void Settings(engine::SettingList& list) override;
    void Init(int starsCount, const std::string& text);

private:
    void Subscribe() override;
    void Count(const std::string& text);

    engine::Ref<engine::Button> _postReviewButton;
    engine::Ref<ToggleStarGroup> _starsToggle;
    engine::Ref<RateAppInputFieldController> _inputFieldController;
    engine::Ref<engine::Label> _counterText, _appDescriptionText, _rateAppText, _postReviewText;
    // The limit can be changed in the settings. The stars come from Init, then from each choice in
    // the row.
    int _characterLimit = 100, _starsCount = 0;
};

// Stands between posting five stars and the store. Its buttons only report: Later leads back to
// the review with its text, and Cancel ends the flow without posting.
class RateAppAcceptPopup : public BaseScreen {
public:
    engine::Event<> CancelClicked, LaterClicked, OkClicked;

    void Settings(engine::SettingList& list) override;
    void Init();

private:
    void Subscribe() override;

    engine::Ref<engine::Button> _cancelButton, _laterButton, _okButton;
    engine::Ref<engine::Label> _captionText, _cancelText, _laterText, _okText;
};

// Says thank you, and closes by itself.
class RateAppNotificationPopup : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override;

private:
    engine::Ref<engine::Label> _text;
    // Has to leave room for the showing animation, which runs within it.
    float _notificationTime = 2;
};

}
