/*
 * Moves the camera in two ways that must not mix: PreviewScene tweens it along a path, while
 * LateUpdate chases a goal set by FollowThePlayer or Focus. Startup clears the goal, so the
 * preview has the camera to itself.
 */
#include "games/maze/level/MazeCamera.h"
#include "engine/base/Log.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace maze {

void MazeCamera::Settings(SettingList& list) {
    list("player", player)("offset", offset);
}

void MazeCamera::Startup(const CameraCfg& settings, Vector at) {
    cfg = settings;
    goal = nullptr;
    object->position = at;
    object->Get<Camera>().size = cfg.orthographicSize;
}

Task<> MazeCamera::PreviewScene(std::vector<PreviewPoint> path) {
    if (path.empty()) LogWarning("[CameraController.PreviewScene]previewPath.Count == 0");
    shared::Sounds::Of(*this).Play("labirint_shift");
    for (const PreviewPoint& stop : path) co_await object->MoveTo(stop.at, stop.duration, Ease::InOutSine);
}

void MazeCamera::FollowThePlayer() {
    goal = [this] { return player->position; };
}

void MazeCamera::Focus(Vector place) {
    goal = [place] { return place; };
}

void MazeCamera::LateUpdate() {
    if (!goal || Distance(object->position, goal()) <= offset) return;
    // Covers a share of the remaining way: speed 3 and a frame of 0.02 seconds give 6 percent. The
    // clamp keeps a long frame from overshooting.
    object->position = Between(object->position, goal(), std::clamp(cfg.speed * FrameTime(), 0.f, 1.f));
}

Tween MazeCamera::Zoom(float size, float seconds) {
    Camera& camera = object->Get<Camera>();
    return Animate(camera, camera.size, size, seconds, Ease::InOutSine);
}

}
