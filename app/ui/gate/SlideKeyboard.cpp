/*
 * Joins the keys on the screen and the computer's digits into one stream: both end in
 * SlideKeyboard::Press, which raises KeyPress or, while blocked, reports the digit to GateKeeper
 * as a disturbance. ParentControlInput only displays, and keeps the digit before to do so.
 */
#include "app/ui/gate/SlideKeyboard.h"
#include "app/ui/gate/GateKeeper.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void SlideKeyboardButton::Settings(SettingList& list) {
    Button::Settings(list);
    list("_value", _value);
}

void SlideKeyboardButton::Created() {
    Button::Created();
    clicked.Subscribe(*this, &SlideKeyboardButton::RaisePress);
    // The clear key has a negative value and keeps the label it was given.
    if (const auto label = object->Find<Label>(); label && _value >= 0) label->text = ToText(_value);
}

void SlideKeyboard::Created() {
    for (const Ref<SlideKeyboardButton>& key : object->FindAllBelow<SlideKeyboardButton>(Search::All))
        key->Press.Subscribe(*this, &SlideKeyboard::Press);
    GateKeeper::HearDigits(*this, [this](int digit) { Press(digit); });
}

// Of two layouts, only the one that is seen answers.
void SlideKeyboard::Press(int value) {
    if (!Running()) return;
    if (BlockKeyboard) GateKeeper::Get().Disturb(value);
    else KeyPress.Raise(value);
}

void ParentControlInput::Settings(SettingList& list) {
    list("_inputText", _inputText)("_textPattern", _textPattern);
}

void ParentControlInput::SetValue(int value) {
    // With the default pattern, 3 gives "3 *" and a 5 after it "3 5".
    const int before = std::exchange(_value, value);
    if (value < 0) _inputText->text = Format(_textPattern, "*", "*");
    else if (before < 0) _inputText->text = Format(_textPattern, value, "*");
    else _inputText->text = Format(_textPattern, before, value);
}

}
