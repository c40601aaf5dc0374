// Covers the screen while the device turns. UIManager::RotateScreen shows it.
#pragma once
#include "app/ui/screens/BaseScreen.h"
#include "engine/device/ScreenOrientation.h"
#include "engine/drawing/Drawable.h"

namespace app {

class UIScreenRotate : public BaseScreen {
public:
    static constexpr float DelayBeforeRotation = 0.2f;

    void Settings(engine::SettingList& list) override;

    using BaseScreen::Show;
    // Without `useWhiteScreen` the cover stays clear, and only takes the touches. It closes by itself.
    engine::Task<> Show(engine::ScreenOrientation orientation, std::function<void()> onComplete, bool useWhiteScreen,
                        std::function<void()> onClose);

private:
    engine::Ref<engine::Drawable> _image;
    float _animTime = 0.25f, _waitToScreenRotate = 0.1f;
};

}
