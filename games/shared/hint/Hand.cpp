#include "games/shared/hint/Hand.h"
#include "common/widgets/HintPointer.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "games/shared/motion/Path.h"

using namespace engine;
using common::HintMode;

namespace shared {

void Hand::Settings(SettingList& list) {
    list("pointer", pointer)("opacity", opacity);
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
    const auto place = [this](Vector at) { pointer->object->SetWorldPosition(at); };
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

void Hand::Pose(HintMode mode) {
    pointer->Show({.mode = mode});
}

Tween Hand::FadeTo(float alpha) {
    return Animate(*this, opacity->alpha, alpha, fadeTime, Ease::OutCubic);
}

}
