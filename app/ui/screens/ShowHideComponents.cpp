/*
 * Runs the coming and going of a screen and tells its listeners by begin and end events.
 * InitAnimation binds the screen and, in most variants, puts it into its hidden pose; Show and
 * Hide then drop what an earlier call left running, start their own motion and raise the begin
 * event within the call, while the end event follows from a callback. The tween variants share
 * this sequence in one base class and supply just the hidden pose and the tween, except the one
 * with the two faders, which replaces Show and Hide.
 */
#include "app/ui/screens/ShowHideComponents.h"
#include "app/ui/controls/Faders.h"
#include "app/ui/screens/BaseScreen.h"
#include "engine/animator/Animator.h"
#include "engine/canvas/Axis.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void ShowHideAnimationComponent::InitAnimation(UIScreenBase& screen) {
    _screen = screen;
    Animator& animator = object->Get<Animator>();
    // At speed 0 the show clip does not advance, which holds the screen at it until Play sets the
    // speed to 1.
    animator.speed = 0;
    animator.Play("ShowClip");
}

// Without a bound screen nothing happens, and neither event comes. A clip that the animator lacks
// still gives both events, since its length then counts as 0.
void ShowHideAnimationComponent::Play(std::string_view clip, Event<UIScreenBase&>& begin, Event<UIScreenBase&>& end) {
    if (!_screen) return;
    Animator& animator = object->Get<Animator>();
    animator.speed = 1;
    if (animator.HasState(clip)) animator.Play(clip);
    ending.Stop();
    // `end` is an event of this same component, so the reference outlives this call.
    ending = CallAfter(*this, animator.ClipLength(clip).value_or(0), [this, &end] { end.Raise(*_screen); });
    begin.Raise(*_screen);
}

void ShowHideLeanTweenComponentBase::Settings(SettingList& list) {
    list("_animatedObject", _animatedObject)("_background", _background);
    list("ShowAnimTime", show.seconds)("DelayBeforeShow", show.delay)("ShowTweenType", show.ease);
    list("HideAnimTime", hide.seconds)("DelayBeforeHide", hide.delay)("HideTweenType", hide.ease);
    list("_showBackgroundAnimTime", showBackground.seconds)("_backgroundDelayBeforeShow", showBackground.delay);
    list("_hideBackgroundAnimTime", hideBackground.seconds)("_backgroundDelayBeforeHide", hideBackground.delay);
    list("_showBackgroundTweenType", showBackground.ease)("_hideBackgroundTweenType", hideBackground.ease);
}

void ShowHideLeanTweenComponentBase::InitAnimation(UIScreenBase& screen) {
    Screen = screen;
    TakeHiddenPose();
    if (!_background) return;
    // The alpha found here becomes the goal of the fade: 0.6 is set to 0 and then fades back to
    // 0.6. The background must therefore still have its full alpha when this is called.
    const float alpha = std::exchange(_background->color.a, 0);
    backgroundFade = _background->FadeTo(alpha, showBackground.seconds, showBackground.ease).After(showBackground.delay);
}

// One that no manager has spawned is bound to the screen beside it.
void ShowHideLeanTweenComponentBase::Raise(Event<UIScreenBase&>& event) {
    event.Raise(Screen ? *Screen : object->Get<UIScreenBase>());
}

// With a delay of 0.2 and 0.5 seconds, ShowBegin comes at once and ShowEnd about 0.7 seconds
// later. The tween is stored before ShowBegin is raised, so a listener that calls Hide stops this
// tween and its own is not overwritten.
void ShowHideLeanTweenComponentBase::Show() {
    running.Stop();
    running = TweenTo(true, show.seconds, show.ease).After(show.delay).OnComplete([this] { Raise(ShowEnd); });
    Raise(ShowBegin);
}

void ShowHideLeanTweenComponentBase::Hide() {
    const auto ended = [this] { HideAnimationEnd(); };
    running.Stop();
    // The fade-in begun by InitAnimation may still be running and would pull the alpha the other
    // way.
    backgroundFade.Stop();
    // Set before either tween starts, and set anew by each Hide. With a background that takes 0.3
    // seconds and a screen that takes 0.5, the count goes from 2 to 1 and then to 0, and HideEnd
    // comes at 0.5.
    hideTweensLeft = _background ? 2 : 1;
    if (_background)
        backgroundFade =
            _background->FadeTo(0, hideBackground.seconds, hideBackground.ease).After(hideBackground.delay).OnComplete(ended);
    running = TweenTo(false, hide.seconds, hide.ease).After(hide.delay).OnComplete(ended);
    Raise(HideBegin);
}

void ShowHideLeanTweenComponentBase::HideAnimationEnd() {
    if (--hideTweensLeft == 0) Raise(HideEnd);
}

void ShowHideLeanTweenCanvasGroupFadeComponent::Settings(SettingList& list) {
    ShowHideLeanTweenComponentBase::Settings(list);
    list("_canvasGroup", _canvasGroup);
}

// Works on `_canvasGroup` alone, so `_animatedObject` has no effect in this variant.
void ShowHideLeanTweenCanvasGroupFadeComponent::TakeHiddenPose() {
    _canvasGroup->alpha = 0;
}

Tween ShowHideLeanTweenCanvasGroupFadeComponent::TweenTo(bool shown, float seconds, Ease ease) {
    return _canvasGroup->FadeTo(shown ? 1 : 0, seconds, ease);
}

// Shown means scale 1 on both axes, whatever scale the layout gave the object, because the hidden
// pose has overwritten it.
Tween ShowHideLeanTweenScaleComponent::TweenTo(bool shown, float seconds, Ease ease) {
    return AnimatedObject().ScaleTo(Vector::Both(shown ? 1 : 0), seconds, ease);
}

void ShowHideLeanTweenMoveComponent::Settings(SettingList& list) {
    ShowHideLeanTweenComponentBase::Settings(list);
    list("_moveX", _moveX)("_offset", _offset);
    list("_beginAnchoredPosition", _beginAnchoredPosition)("_endAnchoredPosition", _endAnchoredPosition);
}

void ShowHideLeanTweenMoveComponent::TakeHiddenPose() {
    // Sets both coordinates although the tween moves one, so the other axis keeps the begin
    // position's value.
    Rect::Of(AnimatedObject()).offset = _beginAnchoredPosition;
}

// With `_moveX` off, a begin of (0, -800), an `_offset` of 0 and an end of (0, 900), showing moves
// y from -800 to 0 and hiding moves it on to 900. The end position's other coordinate is not read.
Tween ShowHideLeanTweenMoveComponent::TweenTo(bool shown, float seconds, Ease ease) {
    const Axis axis = _moveX ? Axis::X : Axis::Y;
    Rect& rect = Rect::Of(AnimatedObject());
    return Animate(rect, Along(rect.offset, axis), shown ? _offset : Along(_endAnchoredPosition, axis), seconds, ease);
}

void ShowHideLeanTweenMoveExtendedComponent::Settings(SettingList& list) {
    ShowHideLeanTweenMoveComponent::Settings(list);
    list("_beginAnchoredPositions", _beginAnchoredPositions)("_endAnchoredPositions", _endAnchoredPositions);
}

// Of three positions, index -1 gives the first and index 7 the last. The list must not be empty,
// which both callers check.
static Vector Nearest(const std::vector<Vector>& positions, int index) {
    return positions[std::clamp(index, 0, int(positions.size()) - 1)];
}

void ShowHideLeanTweenMoveExtendedComponent::Show(int indexPos) {
    if (_beginAnchoredPositions.empty()) return;
    // Stands in for TakeHiddenPose, which this class leaves empty because the start depends on the
    // index.
    Rect::Of(AnimatedObject()).offset = Nearest(_beginAnchoredPositions, indexPos);
    // The class name is needed: a plain Show() would call the override, which calls back into this
    // method without end.
    ShowHideLeanTweenMoveComponent::Show();
}

void ShowHideLeanTweenMoveExtendedComponent::Hide(int indexPos) {
    if (_endAnchoredPositions.empty()) return;
    // The tween for hiding reads its goal from this field, so it has to be set before the base
    // starts it.
    _endAnchoredPosition = Nearest(_endAnchoredPositions, indexPos);
    ShowHideLeanTweenMoveComponent::Hide();
}

void ShowHideEducationScreenComponent::Settings(SettingList& list) {
    ShowHideLeanTweenComponentBase::Settings(list);
    list("_shineFader", _shineFader)("_playFader", _playFader);
}

// Of the show timing only the delay counts. The shine fader then gets Reveal as its callback, and
// ShowEnd comes from the play fader that Reveal starts.
void ShowHideEducationScreenComponent::Show() {
    running.Stop();
    running = CallAfter(*this, show.delay, [this] { _shineFader->Show([self = Ref(this)] { self->Reveal(); }); });
    Raise(ShowBegin);
}

void ShowHideEducationScreenComponent::Reveal() {
    _playFader->Show([self = Ref(this)] { self->Raise(self->ShowEnd); });
    _shineFader->Hide();
}

void ShowHideEducationScreenComponent::Hide() {
    running.Stop(); // a show that is still to begin would take the fader, and the hide would never end
    _playFader->CancelTweens();
    // Raised before the fader starts, so that it precedes HideEnd even if the fader calls back at
    // once. The base Hide is not called, so the hide timings and the background's fade-out play no
    // part.
    Raise(HideBegin);
    _shineFader->Show([self = Ref(this)] { self->Raise(self->HideEnd); });
}

}
