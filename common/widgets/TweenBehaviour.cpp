/*
 * Builds its animations as sequences and hands them to Run, which makes the new one current, stops
 * the one before and returns a task that waits for the end. The steps check _body as they go,
 * since it may be destroyed while they run. Rest keeps the pose the body had at first, and
 * squashes, Scale and ResetPosition aim at that, not at whatever a replaced animation left behind.
 */
#include "common/widgets/TweenBehaviour.h"
#include "engine/canvas/Rect.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

namespace {

// Where an object is; once it is destroyed, where it was last.
class Whereabouts {
public:
    explicit Whereabouts(Object& object) : object(object), last(object.WorldPosition()) {}

    Vector Now() {
        // The place is noted when asked for, so after a destruction it is the one of the latest
        // call.
        if (object) last = object->WorldPosition();
        return last;
    }

private:
    Ref<Object> object;
    Vector last;
};

// Swings to 1 first, then to and fro, ever less.
float Punch(float share, float swings) {
    // With 3 swings the first peak is at a share of 1/6, where the fade has left 5/6; dividing by
    // that makes the peak exactly 1. At share 1 the fade brings it to 0.
    const float fadedAtFirstPeak = 1 - 0.5f / swings;
    return std::sin(share * swings * pi) * (1 - share) / fadedAtFirstPeak;
}

// The scope owns the wait, so that it outlasts the component.
Task<> UntilOver(Scope&, Tween tween) {
    // The tween is taken by value, so the waiting coroutine has its own handle after the caller
    // has returned.
    co_await Until([&tween] { return !tween.Running(); });
}

}

void TweenBehaviour::Settings(SettingList& list) {
    list("_body", _body);
    list("_squashVibrato", _squashVibrato);
    list("_squashPower", _squashPower);
    list("_squashDuration", _squashDuration);
    list("_scaleDuration", _scaleDuration);
    list("_motionDuration", _motionDuration);
    list("_motionEaseCurve", _motionEaseCurve);
    list("_initialScale", _initialScale);
    list("_initialPosition", _initialPosition);
}

// Taken on first use: an inactive body may be animated before this component is created.
const TweenBehaviour::Pose& TweenBehaviour::Rest() {
    if (rest) return *rest;
    const auto rect = _body->Find<Rect>();
    // The anchors decide where the body stands, so they are applied before its position is read as
    // the rest.
    if (rect) rect->PlaceNow();
    rest = Pose{_initialScale.value_or(_body->scale), _initialPosition.value_or(_body->position)};
    if (rect && !_initialPosition) rest->offset = rect->offset;
    return *rest;
}

// Anchors move when the screen or the parent changes its size, and home moves with them.
Vector TweenBehaviour::Home() {
    const Pose& pose = Rest();
    const auto rect = _body->Find<Rect>();
    if (!rect || !pose.offset) return pose.position;
    rect->PlaceNow();
    // Position less offset is where the anchors are now. A body moved to 100 with an offset of
    // -1500 has them at 1600, so a rest offset of -40 puts home at 1560.
    return _body->position - rect->offset + *pose.offset;
}

void TweenBehaviour::Destroyed() {
    // Without the check, a body that Scale had enlarged would jump back to its rest scale here.
    if (squashed) EndSquash();
}

void TweenBehaviour::SetCurrentTween(Tween tween) {
    // The new tween is in place before the old one stops, so whatever the stop sets off already
    // finds the new one.
    std::exchange(_currentTween, std::move(tween)).Stop();
}

Task<> TweenBehaviour::Run(const Sequence& sequence) {
    Rest();
    SetCurrentTween(sequence);
    return UntilOver(GetScope(), sequence);
}

Tween TweenBehaviour::SquashTween(std::optional<float> duration) {
    Rest();
    const float seconds = duration.value_or(_squashDuration);
    // The defaults give 10 * 0.3 = 3 swings. A squash of 0.1 seconds would get 1 and is raised to
    // 2, which also keeps the divisor in Punch well above zero.
    const float swings = std::max(std::round(float(_squashVibrato) * seconds), 2.f);
    const auto step = [this, swings, from = std::optional<Vector>()](float share) mutable {
        if (!_body) return;
        // Read at the first step, not when the tween is built, because earlier parts of a sequence
        // may still change the scale.
        if (!from) from = _body->scale;
        squashed = true;
        _body->scale = *from + Vector{_squashPower, -_squashPower} * Punch(share, swings);
    };
    return AnimateShare(*this, seconds, Ease::Linear, step).OnKill([this] { EndSquash(); });
}

void TweenBehaviour::EndSquash() {
    squashed = false;
    if (_body) _body->scale = Rest().scale;
}

Task<> TweenBehaviour::Squash(int times, SquashOptions options) {
    const Sequence sequence(*this);
    // With zero times nothing is squashed, but onComplete is still called.
    for (int done = 0; done < times; ++done) sequence.Call(options.onIteration).Append(SquashTween());
    return Run(sequence.Call(options.onComplete));
}

Tween TweenBehaviour::AlongMotionCurve(Tween motion) const {
    return _motionEaseCurve.keys.empty() ? motion : motion.Along(_motionEaseCurve);
}

void TweenBehaviour::GoTo(Vector position) {
    Run(Sequence(*this).Append(AlongMotionCurve(_body->MoveInWorldTo(position, _motionDuration))));
}

Task<> TweenBehaviour::GoTo(Vector midPosition, Object& endDock, FlightOptions options) {
    // The start is fixed at the call, before any delay, whereas the dock is looked up anew at each
    // step.
    const auto fly = [this, start = _body->WorldPosition(), midPosition, dock = Whereabouts(endDock)](float share) mutable {
        const Vector towardsMiddle = Between(start, midPosition, share);
        const Vector towardsDock = Between(midPosition, dock.Now(), share);
        // Mixing the two moving points bends the path: at share 0.5 it is a quarter start, half
        // middle and a quarter dock, so 101, 105 and 109 give 105.
        if (_body) _body->SetWorldPosition(Between(towardsMiddle, towardsDock, share));
    };
    const Sequence sequence(*this);
    sequence.Interval(std::max(options.delay, 0.f)).Call(options.onStart);
    sequence.Append(AnimateShare(*this, _motionDuration, Ease::InCubic, fly));
    // Joined, this squash runs beside the flight; the one on reaching is appended and comes after
    // it.
    if (options.squashOnStart) sequence.Join(SquashTween());
    sequence.Call(options.onReached);
    if (options.squashOnReached) sequence.Append(SquashTween());
    return Run(sequence);
}

Task<> TweenBehaviour::Scale(float scaleMultiplier, float delay, std::optional<bool> setActive) {
    const Sequence sequence(*this);
    sequence.Interval(delay);
    // An empty setActive equals neither true nor false, so the body's state is then left alone.
    if (setActive == true) sequence.Call([this] { SetBodyActive(true); });
    sequence.Append(_body->ScaleTo(Rest().scale * scaleMultiplier, _scaleDuration, Ease::InOutCubic));
    if (setActive == false) sequence.Call([this] { SetBodyActive(false); });
    return Run(sequence);
}

void TweenBehaviour::SetBodyActive(bool active) const {
    if (_body) _body->SetActive(active);
}

void TweenBehaviour::ResetPosition() {
    // The running animation is stopped first, or its next step would carry the body away again.
    SetCurrentTween({});
    _body->position = Home();
}

Task<> TweenBehaviour::ResetPosition(float duration, ReturnOptions options) {
    const Sequence sequence(*this);
    sequence.Interval(options.delay).Call(options.onStart);
    sequence.Append(AlongMotionCurve(_body->MoveTo(Home(), duration)));
    return Run(sequence.Call(options.onReached));
}

Task<> TweenBehaviour::StickTo(Object& target, StickOptions options) {
    // It moves from where the body is now, not from a fixed start: 10 units away, a share of 0.2
    // leaves 8 and then 0.5 leaves 4. Share 1 lands on the target. Both phases use the same goal
    // and so the same last place.
    auto approach = [this, goal = std::make_shared<Whereabouts>(target)](float share) {
        if (_body) _body->SetWorldPosition(Between(_body->WorldPosition(), goal->Now(), share));
    };
    const Sequence sequence(*this);
    sequence.Interval(std::max(options.delay, 0.f));
    if (options.toTargetDuration > 0)
        sequence.Append(AnimateShare(*this, options.toTargetDuration, Ease::InCubic, approach)).Call(options.onTargetReached);
    if (options.withTargetDuration > 0)
        sequence.Append(AnimateShare(*this, options.withTargetDuration, Ease::Linear, [approach](float) { approach(1); }));
    return Run(sequence);
}

}
