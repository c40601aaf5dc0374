/*
 * Every frame blends the view between the usual width and a zone, by a zoom share that tweens from
 * 0 to 1 and back. While following, x eases towards the target; ZoomOn turns that off and slides x
 * itself until ContinueFollow.
 */
#include "games/tractor/road/CameraController.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace tractor {

void CameraController::Settings(SettingList& list) {
    list("target", target)("followSpeed", followSpeed)("width", width)("bottom", bottom);
}

void CameraController::Started() {
    object->position.x = target->WorldPosition().x;
}

void CameraController::Update() {
    Camera& camera = object->Get<Camera>();
    const auto sizeFor = [&](float across) { return across / (2 * camera.Aspect()); };
    // Size is half the view's height. At aspect 2 the usual width 22 gives 5.5, and a 20 by 9 zone
    // gives the larger of 5 and 4.5.
    camera.size = Between(sizeFor(width), std::max(sizeFor(std::min(zone.x, width)), zone.y / 2), zoom);
    Vector& at = object->position;
    at.y = bottom + camera.size;
    if (following) at.x = Between(at.x, target->WorldPosition().x, std::min(1.f, FrameTime() * followSpeed));
}

Tween CameraController::ZoomOn(float x, Vector size) {
    following = false;
    zone = size;
    shared::Sounds::Of(*this).Play("zoom");
    // ZoomTo must come before the slide along x, because its StopTweens would end that slide too.
    const Tween zooming = ZoomTo(1);
    Animate(*this, object->position.x, x, 1);
    return zooming;
}

void CameraController::ContinueFollow() {
    following = true;
    ZoomTo(0);
}

Tween CameraController::ZoomTo(float share) {
    StopTweens();
    return Animate(*this, zoom, share, 1);
}

}
