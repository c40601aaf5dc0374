#include "games/shared/touch/CameraPan.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace shared {

void CameraPan::Settings(SettingList& list) {
    list("camera", camera)("limits", limits)("slack", slack);
}

void CameraPan::Created() {
    object->GetOrAdd<TouchGround>();
}

bool CameraPan::Pressed(Touch& touch) {
    touch.dragsAtOnce = true;
    finger = touch.id;
    dragging = false;
    lastPoint = touch.at;
    return true;
}

void CameraPan::Dragged(Touch& touch) {
    if (touch.id != finger || (!dragging && Distance(touch.at, lastPoint) <= slack)) return;
    dragging = true;
    glide.Stop();
    JumpTo(camera->object->WorldPosition() + camera->ScreenToWorld(lastPoint) - camera->ScreenToWorld(touch.at));
    lastPoint = touch.at;
}

void CameraPan::Released(Touch& touch) {
    if (touch.id == finger && !dragging && !touch.cancelled) tapped.Raise(touch.InWorld());
}

void CameraPan::JumpTo(Vector centre) {
    camera->object->SetWorldPosition(WithinLimits(centre));
}

Tween CameraPan::GlideTo(Vector centre, float seconds) {
    glide.Stop();
    return glide = camera->object->MoveInWorldTo(WithinLimits(centre), seconds, Ease::InOutQuad);
}

Vector CameraPan::WithinLimits(Vector centre) const {
    const Vector spare = (limits.Size() - camera->WorldBounds().Size()) / 2;
    const Vector reach{std::max(spare.x, 0.f), std::max(spare.y, 0.f)};
    return common::Clamp(centre, Box::Around(limits.Centre(), reach * 2));
}

}
