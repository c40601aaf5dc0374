/*
 * Turns a camera's object and settings into a View, by which visibility is then judged. Enabled
 * cameras enlist with the Screen, and from its list both Main and VisibilityWatcher take their
 * candidates. The watcher asks Sees of them in LateUpdate and compares the answers with the
 * previous ones.
 */
#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

namespace engine {

Ref<Camera> Camera::Main() {
    std::vector<Ref<Camera>> cameras = Engine::Current().Get<Screen>().Cameras();
    std::erase_if(cameras, [](const Ref<Camera>& one) { return bool(one->target); });
    const std::vector<Scope*> scopes = Engine::Current().Scopes();
    const auto rank = [&](const Ref<Camera>& one) {
        // Pairs compare their first part first, so a scope later in the list outweighs the tag,
        // which decides only within one scope. Among equals, max_element gives the first.
        return std::pair(std::ranges::find(scopes, &one->GetScope()), one->object->tag == "MainCamera");
    };
    return cameras.empty() ? nullptr : *std::ranges::max_element(cameras, {}, rank);
}

void Camera::Settings(SettingList& list) {
    list("size", size);
    list("sharpestSize", sharpestSize);
    list("fieldOfView", fieldOfView);
    list("aspect", aspect);
    list("order", order);
    list("layers", layers);
    list("touchLayers", touchLayers);
    list("clears", clears);
    list("background", background);
}

void Camera::Enabled() {
    Engine::Current().Get<Screen>().Enlist(*this);
}

Vector Camera::TargetSize() const {
    return target ? target->Size() : Engine::Current().screenSize;
}

float Camera::Aspect() const {
    // Without an aspect of its own, a target of 1920 by 1080 gives about 1.78.
    return aspect.value_or(TargetSize().x / TargetSize().y);
}

View Camera::GetView() const {
    const Placement world = object->World();
    return {.position = {world.x, world.y},
            .z = world.z,
            .rotation = object->WorldRotation(),
            .size = size,
            .fieldOfView = fieldOfView,
            .aspect = Aspect(),
            .pixels = TargetSize(),
            .layers = layers,
            .camera = const_cast<Camera*>(this)};
}

bool Camera::Sees(const Drawable& drawable) const {
    if (!Running() || !drawable.Running() || !drawable.shown || !layers.Has(drawable.object->layer)) return false;
    const View view = GetView();
    const Placement world = drawable.object->World();
    return view.InFront(world.z) && view.OnScreen(world, drawable.Bounds()).Overlaps({{}, view.pixels});
}

void VisibilityWatcher::LateUpdate() {
    const auto drawable = object->Find<Drawable>();
    std::vector<Ref<Camera>> now = Engine::Current().Get<Screen>().Cameras();
    // Without a drawable no camera remains, so those that saw it before count as having lost it.
    std::erase_if(now, [&](const Ref<Camera>& camera) { return !drawable || !camera->Sees(*drawable); });
    // Replaced before the events are raised, so that handlers find the new state in Visible(), and
    // can change seenBy without disturbing the loops over these copies.
    const std::vector<Ref<Camera>> before = std::exchange(seenBy, now);
    for (const Ref<Camera>& camera : before)
        if (camera && !std::ranges::count(now, camera)) becameInvisible.Raise(*camera);
    for (const Ref<Camera>& camera : now)
        if (camera && !std::ranges::count(before, camera)) becameVisible.Raise(*camera);
}

}
