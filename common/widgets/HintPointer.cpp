/*
 * Shows one finger at a time, playing a gesture loop, either below its target or beside it in
 * world space. Show sets the gesture first and then places the finger only if it was hidden or the
 * update is forced. LateUpdate moves the finger after its target and hides it at its deadline. Two
 * cancellations run the waits: one for the next showing, one for the calls in step with the
 * animation. A spare copy of the holder stands in when the first is destroyed with its target.
 */
#include "common/widgets/HintPointer.h"
#include "common/widgets/TweenBehaviour.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

// A fresh cancellation is stored before the old one is cancelled, so whatever the cancelling wakes
// already finds the new one.
static void Renew(Cancellation& cancellation) {
    std::exchange(cancellation, {}).Cancel();
}

void ColoredSlotData::Settings(SettingList& list) {
    list("Names", Names);
    list("Color", Color);
}

void HintPointer::Settings(SettingList& list) {
    list("_holder", _holder);
    list("_squashTween", _squashTween);
    list("_skeleton", _skeleton);
    list("_slotsColor", _slotsColor);
}

void HintPointer::Show(HintOptions options) {
    ReplaceLostHolder();
    Renew(_reshowCts);
    Renew(_animationCts);
    _asChild = options.asChild;
    _positionOffset = options.positionOffset;
    zOffset = options.zOffset;
    Animate(options);
    if (_shown && !options.forceUpdate) return;
    Appear(options);
    // An empty reshowEvery compares as less than 0, so no wait starts without a value.
    if (options.reshowEvery > 0) Reshow(std::move(options));
}

void HintPointer::Animate(const HintOptions& options) {
    if (!_skeleton || !_skeleton->File()) return;
    const std::string animation = NameOf(options.mode);
    FigurePlay play{.loop = true, .speed = options.timeScale};
    if (!_shown) play.mix = 0; // nothing is left over of the last gesture
    _skeleton->Play(animation, play);
    _skeleton->Advance(0);
    StartAnimationLoop(options.onAnimationIteration, int(_skeleton->Length(animation) * 1000), options.iterationOffset);
}

void HintPointer::Appear(const HintOptions& options) {
    _hideAfter.reset();
    if (options.hideAfter) _hideAfter = GetClock().time + *options.hideAfter;
    _shown = true;
    _target = options.target;
    if (_target) {
        // The copy must be made before the holder goes below a target that may be destroyed.
        if (_asChild) KeepSpareHolder();
        _holder->SetParent(_asChild ? *_target : *object);
        FollowTarget();
    }
    // Mirroring only turns the sign of x: a scale of 0.5, 0.5 becomes -0.5, 0.5.
    _holder->scale = options.scale.value_or(Vector{1, 1}) * Vector{options.mirrorX ? -1.f : 1.f, 1};
    _holder->zScale = 0;
    SetVisible(true);
}

Task<> HintPointer::Reshow(HintOptions options) {
    const bool due = co_await Unless(_reshowCts, Seconds(*options.reshowEvery));
    // Tells a target that was given and has since been destroyed from none given at all; only the
    // former ends the showings.
    const bool targetIsGone = options.target.WasSet() && !options.target;
    if (!due || targetIsGone) co_return;
    options.scale.reset();
    Show(std::move(options));
}

Task<> HintPointer::StartAnimationLoop(std::function<void()> onIteration, int delay, int initialDelay) {
    // A delay below one millisecond would make the loop call without end.
    if (!onIteration || delay < 1) co_return;
    Renew(_animationCts);
    // The loop keeps the cancellation it began with, because the next Renew puts another in the
    // member.
    const Cancellation cancellation = _animationCts;
    // Counted from the start, so that the calls keep in step with the animation however the frames fall.
    for (double due = GetClock().time + initialDelay / 1000.0;; due += delay / 1000.0) {
        // With a delay of 500 and a start of 200 at time 10, calls are due at 10.2, 10.7 and 11.2.
        if (!co_await Unless(cancellation, Seconds(due - GetClock().time))) co_return;
        onIteration();
    }
}

void HintPointer::Hide() {
    ReplaceLostHolder();
    Renew(_reshowCts);
    Disappear();
}

void HintPointer::Disappear() {
    Renew(_animationCts);
    if (!std::exchange(_shown, false)) return;
    // Back under its own object, the finger no longer goes down with the target.
    _holder->SetParent(*object);
    _holder->position = {};
    _holder->z = 0;
    _holder->rotation = 0;
    _holder->scale = {1, 1};
    SetVisible(false);
}

void HintPointer::SetVisible(bool value) {
    _holder->SetActive(value);
    if (_squashTween) _squashTween->Squash();
}

void HintPointer::LateUpdate() {
    ReplaceLostHolder();
    // Disappear and not Hide, so that a showing still to come is kept.
    if (_shown && _hideAfter && *_hideAfter < GetClock().time) Disappear();
    if (_shown && _target) FollowTarget();
}

void HintPointer::FollowTarget() {
    if (_asChild) {
        _holder->position = _positionOffset;
        _holder->z = zOffset;
        return;
    }
    _holder->SetWorldPosition(_target->WorldPosition() + _positionOffset);
    const Placement above = _holder->Parent()->World();
    // Turns a world depth into one below the parent: target 4, offset 1, parent 1 and zScale 2
    // give (4 + 1 - 1) / 2 = 2. A zScale of 0 can't be divided by, so z then stays.
    if (above.zScale != 0) _holder->z = (_target->World().z + zOffset - above.z) / above.zScale;
}

void HintPointer::SetSlotsColor(const std::vector<ColoredSlotData>& data) {
    if (!_skeleton || !_skeleton->File()) return;
    for (const ColoredSlotData& slots : data)
        for (const std::string& name : slots.Names)
            if (_skeleton->File()->data->FindPart(name) >= 0) _skeleton->Joint(name).SetColor(slots.Color);
}

// A target that is destroyed takes its children with it, and so the finger too.
void HintPointer::KeepSpareHolder() {
    if (spareHolder) return;
    spareHolder = object->Add(Template<>{_holder}, Vector{});
    spareHolder->SetActive(false);
}

void HintPointer::ReplaceLostHolder() {
    if (_holder || !spareHolder) return;
    _holder = std::exchange(spareHolder, nullptr);
    // These two are lost along with the old holder when they lay below it, and are looked up in
    // the copy.
    if (!_skeleton) _skeleton = _holder->FindBelow<Figure>(Search::All);
    if (!_squashTween) _squashTween = _holder->FindBelow<TweenBehaviour>(Search::All);
    SetSlotsColor(_slotsColor);
    Disappear();
}

// It may still be with its target.
void HintPointer::Destroyed() {
    if (_holder) _holder->Destroy();
}

}
