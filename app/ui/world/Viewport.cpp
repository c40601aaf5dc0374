/*
 * Waits until the screen is wider than it is high, then scales the object and publishes that scale
 * for others to measure with.
 */
#include "app/ui/world/Viewport.h"
#include "common/scene/Aspects.h"

using namespace engine;

namespace app {

Task<> Viewport::AdjustDimensioins(Ref<Camera> camera, std::function<void()> onComplete) {
    while (common::CurrentAspect() <= 1) co_await NextFrame();
    onScreenScaleBegin.Raise();
    const Vector ratio = camera->WorldBounds().Size() / size;
    // The larger ratio leaves no gap: a view of 25.6 by 14.4 gives 1.25 and about 1.12, so 1.25 is
    // taken.
    scale = std::max(ratio.x, ratio.y);
    object->scale = Vector::Both(scale);
    dx = size.x * (1 - scale);
    dy = size.y * (1 - scale);
    scalingCompleted = true;
    if (onComplete) onComplete();
    onScreenScaleComplete.Raise();
}

}
