#include "games/shared/touch/CameraPan.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace shared {

void CameraPan::Settings(SettingList& list) {
    list("camera", camera)("limits", limits)("inertia", inertia);
}

void CameraPan::Created() {
    object->GetOrAdd<TouchGround>();
}

void CameraPan::LateUpdate() {
    constexpr float slowest = 0.6f;
    const Vector centre = camera->object->WorldPosition();
    if (!dragging) drift *= drift.Length() < slowest ? 0 : std::pow(inertia, FrameTime());
    else if (FrameTime() > 0) drift = (centre - lastCentre) / FrameTime();
    JumpTo(dragging ? centre : centre + drift * FrameTime());
    lastCentre = camera->object->WorldPosition();
}

void CameraPan::Disabled() {
    glide.Stop();
    dragging = false;
    drift = {};
}

bool CameraPan::Pressed(Touch& touch) {
    touch.dragsAtOnce = true;
    finger = touch.id;
    dragging = false;
    drift = {};
    lastPoint = touch.began;
    return true;
}

bool CameraPan::DragBegins(Touch& touch) {
    return touch.pressed.Get() == object || Pressed(touch);
}

void CameraPan::Dragged(Touch& touch) {
    if (touch.id != finger || (!dragging && !touch.Slipped())) return;
    dragging = true;
    glide.Stop();
    JumpTo(camera->object->WorldPosition() + camera->ScreenToWorld(lastPoint) - camera->ScreenToWorld(touch.at));
    lastPoint = touch.at;
}

void CameraPan::Released(Touch& touch) {
    if (touch.id == finger && !dragging && !touch.cancelled && !touch.unseen) tapped.Raise(touch.InWorld());
}

void CameraPan::DragEnded(Touch& touch) {
    if (touch.id == finger) dragging = false;
}

void CameraPan::JumpTo(Vector centre) {
    camera->object->SetWorldPosition(WithinLimits(centre));
}

Tween CameraPan::GlideTo(Vector centre, float seconds) {
    glide.Stop();
    drift = {};
    return glide = camera->object->MoveInWorldTo(WithinLimits(centre), seconds, Ease::InOutQuad);
}

Task<bool> CameraPan::BringIntoView(Vector place) {
    constexpr float edge = 0.8f;
    const Box view = camera->WorldBounds();
    if (Box::Around(view.Centre(), view.Size() * edge).Contains(place)) co_return true;
    co_return co_await GlideTo(place, 1);
}

Vector CameraPan::WithinLimits(Vector centre) const {
    const Vector spare = (limits.Size() - camera->WorldBounds().Size()) / 2;
    const Vector reach{std::max(spare.x, 0.f), std::max(spare.y, 0.f)};
    return common::Clamp(centre, Box::Around(limits.Centre(), reach * 2));
}

}
