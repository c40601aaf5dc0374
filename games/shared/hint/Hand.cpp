#include "games/shared/hint/Hand.h"
#include "common/widgets/HintPointer.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/motion/Path.h"

using namespace engine;
using common::HintMode;

namespace shared {

// The hand as it is drawn: its wrist is to the lower right of what it points at.
static constexpr float length = 1.75f, halfWidth = 0.45f, usualSteepness = 72;

// Where the view ends right below, it comes from the side, or it would not be seen.
static float SteepnessAt(Vector fromCorner) {
    return std::min(Degrees(std::asin(std::clamp((fromCorner.y - halfWidth) / length, 0.f, 1.f))), usualSteepness);
}

void Hand::Settings(SettingList& list) {
    list("tip", tip)("pointer", pointer)("opacity", opacity);
    list("fadeTime", fadeTime)("tapTime", tapTime)("dragTime", dragTime)("dragSpeed", dragSpeed)("repeatAfter", repeatAfter);
}

Task<> Hand::Show(std::vector<Vector> points) {
    const Completion<> shown;
    const auto replaced = Replace(shown);
    performance = Perform(std::move(points), shown);
    if (replaced) replaced->Cancel();
    return shown;
}

void Hand::Hide() {
    if (!Shown()) return;
    const auto replaced = Replace(std::nullopt);
    FadeTo(0).OnComplete([this] { pointer->Hide(); });
    replaced->Cancel();
}

// Whoever awaits the old hint may ask for the next one at once, so the callers tell them last.
std::optional<Completion<>> Hand::Replace(std::optional<Completion<>> next) {
    performance.Stop();
    StopTweens();
    return std::exchange(hint, std::move(next));
}

Task<> Hand::Perform(std::vector<Vector> points, Completion<> shown) {
    const Path path(points);
    const Vector start = FromCorner(path.At(0));
    const bool leftHand = -start.x < halfWidth + length * std::cos(Radians(SteepnessAt(start)));
    const auto place = [this, leftHand](Vector at) { Place(at, leftHand); };
    const Path rise({path.At(0) - Vector{0, object->WorldScale().y}, path.At(0)});
    while (true) {
        opacity->alpha = 0;
        place(rise.At(0));
        Pose(HintMode::Idle);
        FadeTo(1);
        co_await rise.Walk(*this, fadeTime, place, Ease::OutCubic);

        Pose(points.size() > 1 ? HintMode::Hold : HintMode::Tap);
        if (points.size() > 1) {
            co_await Seconds(0.3);
            co_await path.Walk(*this, dragSpeed ? path.Length() / *dragSpeed : dragTime, place, Ease::InOutSine);
            co_await Seconds(0.3);
        } else co_await Seconds(tapTime);

        Pose(HintMode::Idle);
        co_await FadeTo(0);
        pointer->Hide();
        if (!repeatAfter) break;
        co_await Seconds(*repeatAfter);
    }
    hint.reset();
    shown.Complete();
}

// The lower right one of the view; in the hand's own units.
Vector Hand::FromCorner(Vector at) const {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return {-2 * length, 2 * length};
    const Box view = camera->WorldBounds(tip->World().z);
    return (at - Vector{view.max.x, view.min.y}) / object->WorldScale().y;
}

void Hand::Place(Vector at, bool leftHand) {
    const float side = leftHand ? -1 : 1;
    tip->SetWorldPosition(at);
    pointer->object->rotation = side * (usualSteepness - SteepnessAt(FromCorner(at)));
    pointer->object->scale.x = side;
}

void Hand::Pose(HintMode mode) {
    pointer->Show({.mode = mode});
}

Tween Hand::FadeTo(float alpha) {
    return Animate(*this, opacity->alpha, alpha, fadeTime, Ease::OutCubic);
}

}
