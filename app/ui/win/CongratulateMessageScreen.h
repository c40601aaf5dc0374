// The congratulation as a screen, which its own animator shows and hides.
#pragma once
#include "app/ui/screens/BaseScreen.h"
#include "engine/animator/Animator.h"
#include "engine/canvas/Image.h"

namespace app {

class CongratulateMessageScreen : public BaseScreen {
public:
    // At the end of the fade-out. Whoever showed it closes it then.
    static inline engine::Event<> OnHideCongratulateScreen;

    void Settings(engine::SettingList& list) override;

    // The reward's picture, or the mascot without one.
    void InitScreen(const engine::Sprite& customRewardSprite);
    // After a delay, during which Hide does nothing.
    void Show() override;
    void Hide() override;

private:
    engine::Ref<engine::Animator> FindAnimator() const { return object->FindBelow<engine::Animator>(engine::Search::All); }

    float _showAnimationDelay = 1;
    engine::Ref<engine::Object> _gravikImage;
    engine::Ref<engine::Image> _customRewardImage;
    engine::Tween delay;
    bool _isFadingOut = false;
};

}
