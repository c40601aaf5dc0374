/*
 * Moves a horizontal strip by turning requests into an offset of its content. Swipes, the wheel
 * and jumps go through GoToNormalized, which places the strip at once or starts a Glide or a
 * Bounce; these feed Step, which places the strip and then raises the update event. GoToTransform
 * takes another way, a task that calls Show frame by frame. The paths share two values: shown is
 * the position last placed, _currentTarget the one that a glide is heading for. GoToNormalized and
 * GoToTransform first stop what is running, so that two moves do not write the offset together.
 */
#include "app/catalog/scrolling/CatalogScrollRect.h"
#include "common/scene/Aspects.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace app::catalog {

// Of the view's width.
static constexpr float overscroll = 0.04f;

CatalogScrollRect::CatalogScrollRect() {
    horizontal = true;
    vertical = inertia = clips = false;
    movement = ScrollMovement::Unrestricted;
}

void CatalogScrollRect::Settings(SettingList& list) {
    ScrollView::Settings(list);
    list("_duration", _duration)("_ease", _ease)("_sensitivity", _sensitivity)("_gravikContainer", _gravikContainer);
    list("_firstScrollCurve", _firstScrollCurve)("_firstScrollDuration", _firstScrollDuration);
    list("_firstScrollDelay", _firstScrollDelay);
}

void CatalogScrollRect::Created() {
    ScrollView::Created();
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, &CatalogScrollRect::OnPress);
}

// A window that is widened must not show what lies beyond the strip's end.
void CatalogScrollRect::Update() {
    // The offset is absolute, so the same position needs a new one when the range changes: at 0.5
    // it goes from -1000 to -900 as the range shrinks from 2000 to 1800. As lastRange starts at 0,
    // the first range other than 0 places the strip too.
    if (std::exchange(lastRange, Range().x) != Range().x) Show(shown);
}

float CatalogScrollRect::CanvasSize() const {
    return object->Get<Rect>().Size().x;
}

Box CatalogScrollRect::ViewInWorld() const {
    return object->Get<Rect>().WorldArea();
}

float CatalogScrollRect::MinScrollPos() const {
    // With a view of 1000 and a range of 2000 this is -0.04 * 1000 / 2000 = -0.02, and
    // MaxScrollPos is 1.02. Both lie 40 units beyond their end, however long the strip is.
    return Scrollable() ? -overscroll * CanvasSize() / Range().x : 0;
}

float CatalogScrollRect::GetNormalizedOffset(float worldX) const {
    if (!Scrollable()) return 0;
    const Box view = ViewInWorld();
    // Dividing by the content's whole width, not by the range, stops short of the middle: a point
    // 500 units off in a content of 3000 gives 0.167, which moves a range of 2000 by 333.
    return CanvasSize() * (worldX - view.Centre().x) / view.Size().x / content->Size().x;
}

bool CatalogScrollRect::IsPositionInView(Vector world) const {
    const Box view = ViewInWorld();
    return world.x > view.min.x && world.x < view.max.x && world.y > view.min.y && world.y < view.max.y;
}

// Unlike SetPosition, this does not arrange all tiles anew.
void CatalogScrollRect::Show(float normalized) {
    shown = normalized;
    content->offset.x = -normalized * Range().x;
    content->PlaceNow();
}

void CatalogScrollRect::FirstSessionScroll() {
    if (!Scrollable()) return;
    const float factor = common::CurrentAspect() < 1.5f ? 1.3f : 1;
    // A container of 1000 and a range of 2000 give 0.3, or 0.39 where the aspect is below 1.5.
    const float target = std::min(factor * _gravikContainer->Size().x * 0.6f / Range().x, 1.f);
    // Kept apart from _tween because a press calls KillTween, which must leave this glide running.
    firstScroll = Glide(target, _firstScrollDuration, PositionUpdateSource::Reset).After(_firstScrollDelay);
    if (!_firstScrollCurve.keys.empty()) firstScroll.Along(_firstScrollCurve);
}

void CatalogScrollRect::GoToNormalized(float normalized, PositionUpdateSource source, bool immediately) {
    KillTween();
    firstScroll.Stop();
    if (!Scrollable()) return;
    if (immediately) return Show(_currentTarget = normalized);
    const float end = std::clamp(normalized, MinScrollPos(), MaxScrollPos());
    // An equal target starts no tween, so no finish event follows. Bounce stores the strip's end,
    // 0 or 1, as the target and not its turning point, so a second swipe against the same end
    // still differs here and bounces again.
    if (end == _currentTarget) return;
    _tween = end < 0 || end > 1 ? Bounce(end, _duration, source) : Glide(end, _duration, source);
}

void CatalogScrollRect::GoToWorld(float worldX, PositionUpdateSource source, bool immediately) {
    GoToNormalized(WorldToNormalizedPosition(worldX), source, immediately);
}

Tween CatalogScrollRect::Glide(float target, float seconds, PositionUpdateSource source) {
    _currentTarget = target;
    const auto step = [=, this, from = NormalizedPosition()](float share) {
        const float value = Between(from, target, share);
        // A glide that interrupts a bounce may start outside 0 to 1. Clamping only once the share
        // is past 1 spares it a jump at the start.
        Step(share > 1 ? std::clamp(value, 0.f, 1.f) : value, target, source); // a curve may swing beyond its target
    };
    return AnimateShare(*this, seconds, _ease, step).OnComplete([=, this] {
        OnTweenPositionFinish.Raise({NormalizedPosition(), target, source});
    });
}

// Out to the turning point and back to the strip's end, under one ease.
Tween CatalogScrollRect::Bounce(float turningPoint, float seconds, PositionUpdateSource source) {
    const float from = NormalizedPosition();
    const float end = _currentTarget = turningPoint < 0 ? 0 : 1;
    const float beyond = turningPoint - 1;
    // At the right end this is the part of the whole way that leads back. From 0.5 out to 1.04 and
    // back to 1 it is 0.04 / 0.58, about 0.07.
    const float back = std::clamp(beyond / (1 - from + 2 * beyond), 0.f, 1.f);
    // The way out gets at most half of the eased share, in that example 0.5 instead of 0.93. The
    // cap also keeps the divisor 1 - out at 0.5 or more.
    const float out = std::min(1 - back, 0.5f);
    const auto step = [=, this](float share) {
        if (share < out) Step(Between(from, turningPoint, share / out), turningPoint, source);
        else Step(Between(turningPoint, end, (share - out) / (1 - out)), end, source);
    };
    return AnimateShare(*this, seconds, _ease, step).OnComplete([=, this] {
        // The target reported here is the turning point, although the strip now rests at end and
        // the updates on the way back named end.
        OnTweenPositionFinish.Raise({NormalizedPosition(), turningPoint, source});
    });
}

void CatalogScrollRect::Step(float value, float legEnd, PositionUpdateSource source) {
    Show(value);
    OnTweenPositionUpdate.Raise({value, legEnd, source});
}

void CatalogScrollRect::GoToTransform(Object& marker) {
    KillTween();
    firstScroll.Stop();
    _routine = Follow(marker);
}

Task<> CatalogScrollRect::Follow(Ref<Object> marker) {
    for (float progress = 0; progress < 1;) {
        co_await NextFrame();
        if (!marker) co_return;
        progress = std::min(progress + FrameTime() / _duration, 1.f);
        // The offset is measured anew each frame, so a marker that moves is still found. Progress
        // is the share of it taken in this frame, small at first and whole in the last. The clamp
        // keeps this move from overshooting the ends.
        Show(std::clamp(NormalizedPosition() + GetNormalizedOffset(marker->WorldPosition().x) * progress, 0.f, 1.f));
    }
}

void CatalogScrollRect::KillTween() {
    _tween.Stop();
    _routine.Stop();
}

// A tile that flies past has not been seen, let alone chosen.
bool CatalogScrollRect::Rushes() const {
    constexpr float halfATile = 90;
    // With a range of 2000, 0.05 still to go is 100 units and counts as rushing; 0.04 is 80 and
    // does not.
    return _tween.Running() && std::abs(_currentTarget - NormalizedPosition()) * Range().x > halfATile;
}

// The strip stops where it is, unless it is bouncing. To a marker it leads a child who may still be tapping.
void CatalogScrollRect::OnPress(Touch& touch) {
    if (!Running() || !_routine.Done()) return;
    // This has to come before KillTween, since Rushes is false once _tween has stopped.
    if (touch.touched && touch.touched->IsBelow(*object) && Rushes()) touch.unseen = true;
    if (const float position = NormalizedPosition(); position > 0 && position < 1) {
        KillTween();
        // GoToNormalized compares new requests with this value. The old target would make a
        // request for it look already met.
        _currentTarget = position;
    }
    OnClick.Raise();
}

bool CatalogScrollRect::DragBegins(Touch& touch) {
    swipingFinger = touch.id;
    return true;
}

void CatalogScrollRect::DragEnded(Touch& touch) {
    if (swipingFinger != touch.id) return;
    // Cleared before the checks below, so that a cancelled swipe does not leave its finger behind.
    swipingFinger.reset();
    if (touch.cancelled || !Scrollable()) return;
    const float length = touch.In(*object).x - touch.In(*object, touch.began).x;
    // A swipe to the left has a negative length and moves the view right: from x 600 to 200 over a
    // range of 2000, with a sensitivity of 1, adds 0.2.
    GoToNormalized(NormalizedPosition() - length / Range().x * _sensitivity, PositionUpdateSource::EndDrag);
}

bool CatalogScrollRect::WheelTurned(Vector notches) {
    if (!Scrollable()) return false;
    // Counting from the target lets quick notches add up, where the present position would lose
    // what the running glide has yet to cover.
    const float from = _tween.Running() ? _currentTarget : NormalizedPosition();
    const float to = std::clamp(from + (notches.x - notches.y) * wheelStep / Range().x, 0.f, 1.f);
    OnClick.Raise();
    if (to != from) GoToNormalized(to, PositionUpdateSource::EndDrag);
    return true;
}

}
