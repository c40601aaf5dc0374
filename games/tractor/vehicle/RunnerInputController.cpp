/*
 * Sorts a touch into a swipe, as soon as it has gone far enough, or a tap, when it is released
 * early. Both go through Offer, which runs them at once or keeps the latest one for Update to run
 * when input becomes active within bufferTime.
 */
#include "games/tractor/vehicle/RunnerInputController.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace tractor {

void RunnerInputController::Settings(SettingList& list) {
    list("minSwipeDistance", minSwipeDistance)("tapTime", tapTime)("bufferTime", bufferTime)("laneEdges", laneEdges);
}

bool RunnerInputController::Pressed(Touch& touch) {
    finger = touch.Keep();
    heldFor = 0;
    return true;
}

void RunnerInputController::Update() {
    heldFor += FrameTime();
    bufferedFor += FrameTime();
    if (buffered && bufferedFor < bufferTime && IsInputActive) {
        // The finger is let go as well, or the swipe it still holds would count a second time.
        finger.reset();
        std::exchange(buffered, nullptr)();
    } else if (finger) TrySwipe();
}

bool RunnerInputController::TrySwipe() {
    // Start minus present place, so a move upwards comes out negative.
    const Vector way = (finger->began - finger->at) / Camera::Main()->TargetSize();
    if (way.Length() <= minSwipeDistance) return false;
    if (IsInputActive) finger.reset(); // otherwise the swipe stays fresh while it is held
    // Rounding turns a mostly sideways swipe into step 0: a direction with y = 0.3 gives 0, one
    // with y = 0.8 gives 1.
    Offer([this, step = int(std::nearbyint(way.Direction().y))] { swiped.Raise(step); });
    return true;
}

void RunnerInputController::Released(Touch& touch) {
    if (finger && !touch.cancelled && !TrySwipe() && heldFor < tapTime) {
        // Counts the edges above the touch: with edges at 2 and -1, a tap at 0 lies below one of
        // them and means lane 1.
        const auto lane = std::ranges::count_if(laneEdges, [&](float edge) { return touch.InWorld().y < edge; });
        Offer([this, lane] { laneTapped.Raise(int(lane)); });
    }
    finger.reset();
}

void RunnerInputController::Offer(std::function<void()> input) {
    if (IsInputActive) return input();
    buffered = std::move(input);
    bufferedFor = 0;
}

}
