/*
 * Sets the flare's spots anew in each LateUpdate, at their distance along the line from the object
 * to a point of the main camera's view, then moves the opacity one step to where Locked sends it.
 * Without a main camera both stay as they were.
 */
#include "games/shared/scenery/OptimizedFlare.h"
#include "engine/base/Approach.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr float fadeTime = 0.5f;

void FlareItem::Settings(SettingList& list) {
    list("distance", distance);
}

void OptimizedFlare::Settings(SettingList& list) {
    list("useOffset", useOffset)("opacity", opacity)("covers", covers);
}

bool OptimizedFlare::Locked() const {
    return std::ranges::any_of(covers, [sun = object->WorldPosition()](const Ref<Drawable>& cover) {
        return cover && cover->Running() && cover->WorldBounds().Contains(sun);
    });
}

void OptimizedFlare::LateUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Box view = camera->WorldBounds();
    for (const Ref<FlareItem>& flare : flares)
        flare->object->SetWorldPosition(Between(object->WorldPosition(), useOffset ? view.min : view.Centre(), flare->distance));
    // At 60 frames a second a step is (1/60) / 0.5 = 1/30, so a whole fade takes 30 frames. A fade
    // that turns round goes on from the alpha it has reached.
    opacity->alpha = MoveTowards(opacity->alpha, Locked() ? 0.f : 1.f, FrameTime() / fadeTime);
}

}
