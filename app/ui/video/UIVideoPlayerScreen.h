// The controls over a video. They only show what they are told and report what is touched; VideoPlayback plays.
// Unlike other screens, it can be shown again after Hide.
#pragma once
#include "app/ui/controls/Faders.h"
#include "app/ui/screens/BaseScreen.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"

namespace app {

class VideoPlayerSlider : public engine::Slider {
public:
    engine::Event<> StartDragging, Dragging, StopDragging;

    bool Pressed(engine::Touch& touch) override;
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch&) override;

private:
    bool dragging = false;
};

class UIVideoPlayerScreen : public BaseScreen {
public:
    engine::Event<> PlayClicked, PauseClicked, BackClicked, CloseClicked;
    engine::Event<> SliderStartDragging, SliderDragging, SliderStopDragging;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    void Show() override;
    void Hide() override;
    // At once.
    void Close() override;
    bool ControlsShown() const { return _uiShowed; }

    void SetPlayState() { ShowPlaying(true); }
    void SetPauseState() { ShowPlaying(false); }
    void SetElementsInteractable(bool interactable);

    void SetMaxTime(int maxTimeMillisecs);
    void SetDefaultTime();
    // In shares of the video.
    void SetSlider(float value) { _slider->value = value; }
    float GetSliderValue() const { return _slider->value; }
    // Writes the slider's time.
    void UpdateCurrentTime();

    void ShowBufferingAnimation() { SetBuffering(true); }
    void HideBufferingAnimation() { SetBuffering(false); }
    // The shadow lies there by itself while the controls or the buffering are shown.
    void ShowShadow() { _frontShadowFader->Show(); }
    void HideShadow() { _frontShadowFader->Hide(); }

private:
    void OnAnimationShowEnd(UIScreenBase& screen) override;
    void OnAnimationHideBegin(UIScreenBase& screen) override;
    void OnAnimationHideEnd(UIScreenBase& screen) override { RaiseHideEndEvent(screen); }
    void ShowPlaying(bool playing);
    void SetBuffering(bool buffering);

    engine::Ref<ImagesFader> _frontShadowFader;
    engine::Ref<engine::Button> _playButton, _pauseButton, _backButton;
    engine::Ref<VideoPlayerSlider> _slider;
    engine::Ref<engine::Label> _currentTimeText, _endTimeText;
    engine::Ref<engine::Object> _bufferingAnimation;
    int _maxTimeMillisecs = 0;
    bool _bufferingAnimationShowed = false, _uiShowed = false;
};

}
