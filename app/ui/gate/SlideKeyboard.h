// The parental gate's keys, and the display of the two digits that were typed.
#pragma once
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"

namespace app {

class SlideKeyboardButton : public engine::Button {
public:
    engine::Event<int> Press;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void RaisePress() { Press.Raise(_value); }

private:
    int _value = 0; // a negative one clears
};

// Its keys are all that lie below it, and those of the computer.
class SlideKeyboard : public engine::Component {
public:
    engine::Event<int> KeyPress;
    bool BlockKeyboard = false;

    void Created() override;

private:
    void Press(int value);
};

class ParentControlInput : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Shows it behind the digit before, if there was one. A negative value clears both.
    void SetValue(int value);

private:
    engine::Ref<engine::Label> _inputText;
    std::string _textPattern = "{0} {1}";
    int _value = -1;
};

}
