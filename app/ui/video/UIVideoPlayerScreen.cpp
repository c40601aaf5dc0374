/*
 * Turns touches on the video controls into events, and writes the play state, times and buffering
 * into its elements. Created wires the events and begins with zero times, the pause state and no
 * touch; the end of the show animation lets touches in, and the beginning of the hide animation
 * shuts them out again. The controls and the buffering each have a flag, and they share one
 * shadow: a change of either moves the shadow only while the other is off.
 */
#include "app/ui/video/UIVideoPlayerScreen.h"
#include "common/text/TimeHelper.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

bool VideoPlayerSlider::Pressed(Touch& touch) {
    Slider::Pressed(touch);
    // Asked after the base has handled the press. If the slider is not held, the flag stays false,
    // so the drag and the release raise nothing either.
    if ((dragging = Held())) StartDragging.Raise();
    return true;
}

void VideoPlayerSlider::Dragged(Touch& touch) {
    Slider::Dragged(touch);
    if (dragging) Dragging.Raise();
}

void VideoPlayerSlider::Released(Touch&) {
    // The flag is cleared before the event, so one StartDragging gets at most one StopDragging.
    if (std::exchange(dragging, false)) StopDragging.Raise();
}

void UIVideoPlayerScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_playButton", _playButton)("_pauseButton", _pauseButton)("_backButton", _backButton)("_slider", _slider);
    list("_currentTimeText", _currentTimeText)("_endTimeText", _endTimeText);
    list("_frontShadowFader", _frontShadowFader)("_bufferingAnimation", _bufferingAnimation);
}

void UIVideoPlayerScreen::Created() {
    if (CloseButton) Forward(CloseButton->clicked, CloseClicked); // first: closing ends this screen's handlers
    BaseScreen::Created();
    Forward(_playButton->clicked, PlayClicked);
    Forward(_pauseButton->clicked, PauseClicked);
    Forward(_backButton->clicked, BackClicked);
    Forward(_slider->StartDragging, SliderStartDragging);
    Forward(_slider->Dragging, SliderDragging);
    Forward(_slider->StopDragging, SliderStopDragging);
    SetDefaultTime();
    SetPauseState();
    SetElementsInteractable(false);
}

void UIVideoPlayerScreen::Show() {
    if (std::exchange(_uiShowed, true)) return;
    BaseScreen::Show();
    if (!_bufferingAnimationShowed) ShowShadow();
}

void UIVideoPlayerScreen::Hide() {
    if (!std::exchange(_uiShowed, false)) return;
    BaseScreen::Hide();
    // While buffering is shown it still needs the shadow; SetBuffering takes it away later.
    if (!_bufferingAnimationShowed) HideShadow();
}

void UIVideoPlayerScreen::Close() {
    BaseScreen::Close();
    object->Destroy();
}

void UIVideoPlayerScreen::OnAnimationShowEnd(UIScreenBase& screen) {
    SetElementsInteractable(true);
    BaseScreen::OnAnimationShowEnd(screen);
}

void UIVideoPlayerScreen::OnAnimationHideBegin(UIScreenBase& screen) {
    SetElementsInteractable(false);
    BaseScreen::OnAnimationHideBegin(screen);
}

void UIVideoPlayerScreen::ShowPlaying(bool playing) {
    _playButton->object->SetActive(!playing);
    _pauseButton->object->SetActive(playing);
}

void UIVideoPlayerScreen::SetElementsInteractable(bool interactable) {
    object->GetOrAdd<CanvasGroup>().blocksTouches = interactable; // unseen, they must not take the tap that brings them back
    for (const Ref<Control>& control :
         std::initializer_list<Ref<Control>>{_slider, _backButton, _pauseButton, _playButton, CloseButton})
        if (control) control->interactable = interactable;
}

void UIVideoPlayerScreen::SetMaxTime(int maxTimeMillisecs) {
    _maxTimeMillisecs = maxTimeMillisecs;
    _endTimeText->text = common::TimeHelper::TimeToString(maxTimeMillisecs);
}

void UIVideoPlayerScreen::SetDefaultTime() {
    SetMaxTime(0);
    // The slider goes to zero before the text is written, because UpdateCurrentTime reads the
    // slider.
    SetSlider(0);
    UpdateCurrentTime();
}

void UIVideoPlayerScreen::UpdateCurrentTime() {
    // The slider holds a share of the whole: at 0.25 of 6000 ms this writes the time for 1500 ms.
    _currentTimeText->text = common::TimeHelper::TimeToString(std::int64_t(double(_slider->value) * _maxTimeMillisecs));
}

void UIVideoPlayerScreen::SetBuffering(bool buffering) {
    // A repeated call returns here, so the shadow is not started or ended twice.
    if (std::exchange(_bufferingAnimationShowed, buffering) == buffering) return;
    if (_bufferingAnimation) _bufferingAnimation->SetActive(buffering);
    if (!_uiShowed) buffering ? ShowShadow() : HideShadow();
}

}
