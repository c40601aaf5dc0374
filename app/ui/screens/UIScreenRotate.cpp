/*
 * Runs one rotation from start to end under a cover: fade in, turn, report, fade out, close,
 * report again.
 */
#include "app/ui/screens/UIScreenRotate.h"
#include "app/ui/DeviceScreenHelper.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void UIScreenRotate::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_image", _image)("_animTime", _animTime)("_waitToScreenRotate", _waitToScreenRotate);
}

Task<> UIScreenRotate::Show(ScreenOrientation orientation, std::function<void()> onComplete, bool useWhiteScreen,
                            std::function<void()> onClose) {
    BaseScreen::Show();
    _image->color.a = 0;
    // With the default times the turn starts after 0.25 + 0.2 = 0.45 seconds, or after 0.2 without
    // the white cover.
    if (useWhiteScreen) co_await _image->FadeTo(1, _animTime);
    co_await Seconds(DelayBeforeRotation);

    DeviceScreenHelper::RotateTo(orientation);
    co_await Rotator::UntilHeld(*this, orientation != ScreenOrientation::Portrait);
    co_await NextFrame(); // layouts follow the new size
    // Called while the cover is still up, so changes made here stay hidden under a white one.
    if (onComplete) onComplete();

    co_await Seconds(_waitToScreenRotate);
    co_await _image->FadeTo(0, _animTime);
    Close();
    if (onClose) onClose();
}

}
