// Text fields that slide their screen up while the on-screen keyboard would cover them.
#pragma once
#include "app/ui/screens/BaseScreen.h"
#include "engine/canvas/TextField.h"

namespace app {

// The sliding itself, for one field. Heights are pixels from the screen's lower edge.
class KeyboardShift {
public:
    explicit KeyboardShift(float showTime) : showTime(showTime) {}

    engine::Ref<BaseScreen> screen;

    // In every frame: brings `point` up to `height`, but lifts the screen by no more than the keyboard's height.
    void Follow(const engine::TextField& field, const engine::Object& point, float height);
    // Down at once.
    void Reset();

private:
    float showTime, speed = 0, secondsWithoutKeyboard = 0;
    bool shifted = false;
};

// It goes to the middle of what the keyboard leaves.
class InputFieldWithScreenOffset : public engine::TextField {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void Destroyed() override { ResetAllValues(); }
    void ResetAllValues() { shift.Reset(); }

private:
    KeyboardShift shift{0.4f};
};

}
