// What a child sees after winning. ContentCommonUI shows it, and puts it away when it has hidden.
// Its animator calls "OnAnimationEnd" with a message when a state is over.
#pragma once
#include "app/ui/controls/Faders.h"
#include "engine/animator/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"

namespace engine {
class Figure;
}

namespace app {

class CongratulateMessageBase : public engine::Component {
public:
    // Once for each showing: when its fade-out is over, or a second after the coin was pressed.
    static inline engine::Event<> OnHideCongratulateScreen;
    static inline engine::Event<> CoinsButtonClicked;

    void Settings(engine::SettingList& list) override;
    void Disabled() override { EndShowing(); }

    // Nothing happens while it is showing. Without a reward's picture the mascot celebrates alone.
    virtual void Show(const engine::Sprite& customRewardSprite, bool playSounds);
    void Hide();
    // Goes without its animations, and does not report that.
    void OnStartLoading();
    void ResetTriggers();
    engine::Task<> OnPress();
    bool IsShowing() const { return isShowing; }

protected:
    virtual void OnShow(bool hasReward) = 0;
    virtual void OnAnimationEnd(const std::string& message);

private:
    void EndShowing();
    void Finish();

    std::string _sfx1, _sfx2; // the first loops
    engine::Ref<engine::Image> customRewardImage;
    engine::Ref<engine::Animator> animator;
    std::string fadeOutMessage = "FadeOut", showTriggerName = "Show", hideTriggerName = "Hide";
    engine::Ref<ImagesFader> backFader; // outside of its object, to fade after that has gone
    float backFadeDelay = 0;
    engine::Tween backFade;
    bool isShowing = false, pressed = false;
};

// A figure, and a coin that the child may tap to go on.
class CongratulateMessageSpine : public CongratulateMessageBase {
public:
    static inline engine::Event<> CoinButtonShown;
    static constexpr char AnimSkinItemOn[] = "On_Item", AnimSkinItemOff[] = "Off_Item";

    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    void OnShow(bool hasReward) override;
    void OnAnimationEnd(const std::string& message) override;

    engine::Ref<engine::Figure> skeletonGraphic;
    engine::Ref<engine::Button> _coinButton;
};

// The mascot's picture, or the reward's in its place.
class CongratulateMessageSpriteAnimation : public CongratulateMessageBase {
public:
    void Settings(engine::SettingList& list) override;

private:
    void OnShow(bool hasReward) override { gravikImage->SetActive(!hasReward); }

    engine::Ref<engine::Object> gravikImage;
};

}
