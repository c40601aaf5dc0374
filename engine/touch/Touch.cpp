/*
 * Converts a finger's place on the screen into the world or an object's units, through the camera
 * as it stands now, not as at the press.
 */
#include "engine/touch/Touch.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Engine.h"
#include "engine/touch/TouchRouter.h"

namespace engine {

static View AsItIsNow(const View& view) {
    return view.camera ? view.camera->GetView() : view;
}

Vector Touch::InWorld(float depth) const {
    return AsItIsNow(view).ScreenToWorld(at, depth);
}

Vector Touch::In(const Object& object, Vector screenPoint) const {
    const Placement world = object.World();
    // Taken at the object's own depth.
    return world.Inside(AsItIsNow(view).ScreenToWorld(screenPoint, world.z));
}

Touchable::Touchable() {
    if (Engine::Exists()) Engine::Current().Get<TouchRouter>();
}

}
