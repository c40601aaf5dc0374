// The ways in which screens come and go: by two clips of an animator, or by tweens.
#pragma once
#include "app/ui/screens/IAnimationScreen.h"
#include "engine/canvas/Rect.h"

namespace engine {
class CanvasGroup;
class Drawable;
}

namespace app {

class ImagesFader;

// The animator beside it has the clips "ShowClip" and "HideClip".
class ShowHideAnimationComponent : public engine::Component, public IAnimationScreen {
public:
    void InitAnimation(UIScreenBase& screen) override;
    void Show() override { Play("ShowClip", ShowBegin, ShowEnd); }
    void Hide() override { Play("HideClip", HideBegin, HideEnd); }

private:
    void Play(std::string_view clip, engine::Event<UIScreenBase&>& begin, engine::Event<UIScreenBase&>& end);

    engine::Ref<UIScreenBase> _screen;
    engine::Tween ending;
};

// One tween each way, and a backdrop that fades in as soon as the screen is spawned. Hiding ends when both are through.
class ShowHideLeanTweenComponentBase : public engine::Component, public IAnimationScreen {
public:
    void Settings(engine::SettingList& list) override;
    void InitAnimation(UIScreenBase& screen) override;
    void Show() override;
    void Hide() override;

protected:
    struct Timing {
        float seconds = 0, delay = 0;
        engine::Ease ease = engine::Ease::Linear;
    };

    virtual void TakeHiddenPose() {}
    virtual engine::Tween TweenTo(bool shown, float seconds, engine::Ease ease) = 0;
    engine::Object& AnimatedObject() const { return _animatedObject ? *_animatedObject : *object; }
    void Raise(engine::Event<UIScreenBase&>& event);

    Timing show, hide;
    engine::Tween running;

private:
    void HideAnimationEnd();

    engine::Ref<engine::Object> _animatedObject;
    engine::Ref<engine::Drawable> _background;
    Timing showBackground, hideBackground;
    engine::Ref<UIScreenBase> Screen;
    engine::Tween backgroundFade;
    int hideTweensLeft = 0;
};

class ShowHideLeanTweenCanvasGroupFadeComponent : public ShowHideLeanTweenComponentBase {
public:
    void Settings(engine::SettingList& list) override;

private:
    void TakeHiddenPose() override;
    engine::Tween TweenTo(bool shown, float seconds, engine::Ease ease) override;

    engine::Ref<engine::CanvasGroup> _canvasGroup;
};

class ShowHideLeanTweenScaleComponent : public ShowHideLeanTweenComponentBase {
    void TakeHiddenPose() override { AnimatedObject().scale = {}; }
    engine::Tween TweenTo(bool shown, float seconds, engine::Ease ease) override;
};

// Along one axis: from the begin position to `_offset`, and on to the end position.
class ShowHideLeanTweenMoveComponent : public ShowHideLeanTweenComponentBase {
public:
    void Settings(engine::SettingList& list) override;

protected:
    void TakeHiddenPose() override;
    engine::Tween TweenTo(bool shown, float seconds, engine::Ease ease) override;

    engine::Vector _beginAnchoredPosition, _endAnchoredPosition;

private:
    bool _moveX = false;
    float _offset = 0;
};

// The same, from and to one of several positions. With none listed it does nothing at all.
class ShowHideLeanTweenMoveExtendedComponent : public ShowHideLeanTweenMoveComponent {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override { Show(0); }
    void Hide() override { Hide(0); }
    void Show(int indexPos);
    void Hide(int indexPos);

private:
    void TakeHiddenPose() override {}

    std::vector<engine::Vector> _beginAnchoredPositions, _endAnchoredPositions;
};

// A flash of light, behind which the content appears or goes.
class ShowHideEducationScreenComponent : public ShowHideLeanTweenComponentBase {
public:
    void Settings(engine::SettingList& list) override;
    void Show() override;
    void Hide() override;

private:
    engine::Tween TweenTo(bool, float, engine::Ease) override { return {}; }
    void Reveal();

    engine::Ref<ImagesFader> _shineFader, _playFader;
};

}
