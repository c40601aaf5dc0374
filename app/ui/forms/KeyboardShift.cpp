/*
 * Slides a screen by a share of its height while a text field is edited. Follow compares where the
 * point is with where it should be, eases the shift towards that, and hands it to
 * BaseScreen::ShiftScreen. Fields may share a screen, so it also looks at whose shift is running.
 */
#include "app/ui/forms/KeyboardShift.h"
#include "app/ui/screens/UIManager.h"
#include "engine/base/Approach.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

static constexpr float hideTime = 0.1f, hideDelay = 0.05f, closeEnough = 0.001f;

void KeyboardShift::Follow(const TextField& field, const Object& point, float height) {
    if (!screen || screen->RectTransform().Size().y <= 0) return;
    const float keyboard = field.Editing() ? Engine::Current().Get<Display>().keyboardHeight : 0;
    const bool anotherShifts = screen->IsShiftingNow() && screen->IdShiftObj() != this;
    // Stays set after the keyboard goes, so that the way down is eased too, unless another shift
    // has taken the screen.
    shifted = keyboard > 0 || (shifted && !anotherShifts);
    secondsWithoutKeyboard = keyboard > 0 ? 0 : secondsWithoutKeyboard + field.GetClock().unscaledFrameTime;
    // Waits 0.05 s, so a keyboard gone for a moment does not make the screen dip.
    if (!shifted || (keyboard <= 0 && secondsWithoutKeyboard <= hideDelay)) return;

    const float screenHeight = Engine::Current().screenSize.y;
    const float now = screen->RectTransform().offset.y / screen->RectTransform().Size().y;
    // On a 720 high screen with a 300 high keyboard, a point at 100 that belongs at 510 asks for
    // 0.57 and gets 300 / 720 = 0.42. Without a keyboard the range shrinks to 0.
    const float goal = std::clamp(now + (height - point.WorldPosition().y) / screenHeight, 0.f, keyboard / screenHeight);
    const float next = SmoothDamp(now, goal, speed, keyboard > 0 ? showTime : hideTime, field.FrameTime());
    if (keyboard <= 0 && next < closeEnough) Reset();
    else screen->ShiftScreen(next, this, keyboard > 0 || std::abs(next - goal) >= closeEnough);
}

void KeyboardShift::Reset() {
    speed = 0;
    // A field that has not shifted the screen leaves it alone.
    if (std::exchange(shifted, false) && screen) screen->ShiftScreen(0, this, false);
}

void InputFieldWithScreenOffset::Settings(SettingList& list) {
    TextField::Settings(list);
    list("_mainScreen", shift.screen);
}

void InputFieldWithScreenOffset::Created() {
    TextField::Created();
    submitted.Subscribe(*this, [this](const std::string&) { ResetAllValues(); });
}

void InputFieldWithScreenOffset::Update() {
    if (!shift.screen && UIManager::Instance) shift.screen = UIManager::Instance->LastOpenScreen();
    shift.Follow(*this, *object, (Engine::Current().Get<Display>().keyboardHeight + Engine::Current().screenSize.y) / 2);
}

}
