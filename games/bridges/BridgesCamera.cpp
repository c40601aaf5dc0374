/*
 * Frames a set of targets in two ways: a tween slides the camera to their middle, and Update
 * changes its size frame by frame. ScaleToViewTargets hands the targets over and waits, while
 * Update does the widening. Once the list is emptied, the size goes back to initialZoom.
 */
#include "games/bridges/BridgesCamera.h"
#include "engine/base/Approach.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace bridges {

void BridgesCamera::Settings(SettingList& list) {
    list("moveTime", moveTime)("scalingSpeed", scalingSpeed)("maxCameraScale", maxCameraScale);
    list("targetCameraBounds", targetCameraBounds);
}

void BridgesCamera::Created() {
    initialZoom = GetCamera().size;
}

Camera& BridgesCamera::GetCamera() const {
    return object->Get<Camera>();
}

Tween BridgesCamera::MoveTo(float x) {
    slide.Stop();
    return slide = object->MoveTo({x, object->position.y}, moveTime, Ease::InOutSine);
}

// The list must not be empty, as minmax needs a first element. Targets at x 4 and 10 give a middle
// of 7.
Task<> BridgesCamera::ScaleToViewTargets(std::vector<Ref<Object>> wanted) {
    const auto [left, right] = std::ranges::minmax(wanted, {}, [](const Ref<Object>& one) { return one->WorldPosition().x; });
    const float middle = (left->WorldPosition().x + right->WorldPosition().x) / 2;
    if (std::abs(middle - object->position.x) > 0.01f) co_await MoveTo(middle);
    targets = std::move(wanted); // not before: on the way there they all lie outside
    co_await Until([this] { return CountOutside() == 0; });
}

int BridgesCamera::CountOutside() const {
    // At full width nothing counts as outside, so the wait in ScaleToViewTargets ends even if the
    // targets cannot fit.
    if (GetCamera().size >= maxCameraScale) return 0;
    return int(std::ranges::count_if(targets, [this](const Ref<Object>& target) {
        // With a margin of 0.1, a target at viewport x 0.95 counts, as 0.45 is over 0.4.
        return target && std::abs(GetCamera().WorldToViewport(target->WorldPosition()).x - 0.5f) > 0.5f - targetCameraBounds;
    }));
}

void BridgesCamera::Update() {
    float& size = GetCamera().size;
    const float step = scalingSpeed * FrameTime();
    // Two targets outside widen the view twice as fast as one; with none outside the step is 0 and
    // the size holds.
    if (targets.empty()) size = MoveTowards(size, initialZoom, step);
    else size = MoveTowards(size, maxCameraScale, step * float(CountOutside()));
}

}
