/*
 * Moves the camera along a level, by finger and glide at rest, or by a flight to a hideout and
 * back. Update does the gliding and springing, but keeps still while a flight runs or the scroll
 * is locked. GoTo sets the lock and ResetDepth lifts it, so the two belong together.
 */
#include "games/seek/level/LevelScrollController.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace seek {

static constexpr float flightDelay = 0.3f, friction = 3, springiness = 9;

void LevelScrollController::Settings(SettingList& list) {
    list("camera", camera)("frontDepth", frontDepth)("margin", margin);
    list("motionDuration", motionDuration)("closeFieldOfView", closeFieldOfView);
}

void LevelScrollController::SetWidth(float levelWidth) {
    // Only the first width places the camera; later ones just move the bounds.
    if (std::exchange(width, levelWidth) != 0) return;
    const bool fits = RestingView(frontDepth).Size().x >= width - 2 * margin;
    camera->object->position.x = fits ? width / 2 : WithinBounds(0);
}

float LevelScrollController::RestingFieldOfView() const {
    // A screen narrower than 16:9 gets a taller angle, so it shows as much sideways: at 4:3 the
    // factor is 1.33.
    const float narrower = std::max(16 / 9.f / camera->Aspect(), 1.f);
    return 2 * Degrees(std::atan(std::tan(Radians(rest.fieldOfView / 2)) * narrower));
}

Box LevelScrollController::RestingView(float depth) const {
    // Taken from the resting depth and angle, so a close flight doesn't shrink it.
    const float height = 2 * std::tan(Radians(RestingFieldOfView() / 2)) * (depth - rest.z);
    return Box::Around({Middle(), rest.at.y}, {height * camera->Aspect(), height});
}

Vector LevelScrollController::OnScreen(const Object& seen, Vector inIt) const {
    return camera->WorldToScreen(seen.ToWorld(inIt), seen.World().z);
}

bool LevelScrollController::InView(const Object& seen) const {
    return common::InView(camera, seen);
}

float LevelScrollController::WithinBounds(float x) const {
    // Half the level is the most, or clamp would get its limits in the wrong order. A view of 20
    // with a margin of 1 gives 9 to 41 in a level of 50, and just 5 in one of 10.
    const float least = std::min(RestingView(frontDepth).Size().x / 2 - margin, width / 2);
    return std::clamp(x, least, width - least);
}

bool LevelScrollController::Pressed(Touch&) {
    speed = 0;
    return true;
}

bool LevelScrollController::DragBegins(Touch& touch) {
    if (locked || motion.Running() || finger) return false;
    finger = touch.id;
    draggedFrom = Middle();
    speed = 0;
    dragBegan.Raise();
    return true;
}

void LevelScrollController::Dragged(Touch& touch) {
    if (finger != touch.id || locked) return;
    const float step = -touch.moved.x * RestingView(frontDepth).Size().x / camera->TargetSize().x;
    // With a view of 20 units on a target 1000 wide, a move of 50 shifts the camera by 1, or by
    // 0.25 beyond the bounds.
    camera->object->position.x += Middle() == WithinBounds(Middle()) ? step : step / 4;
}

void LevelScrollController::DragEnded(Touch& touch) {
    if (finger == touch.id) finger.reset();
}

void LevelScrollController::Update() {
    const float seconds = FrameTime();
    // A frame without time would divide by zero below.
    if (locked || motion.Running() || seconds == 0) return;
    camera->fieldOfView = RestingFieldOfView();
    float& x = camera->object->position.x;
    if (finger) {
        // Smoothed over the frames, so one jerk at the end doesn't decide the glide.
        speed = Between(speed, (x - std::exchange(draggedFrom, x)) / seconds, 0.3f);
        return;
    }
    x += speed * seconds;
    speed *= std::exp(-(x == WithinBounds(x) ? friction : 6 * friction) * seconds);
    // Inside the bounds this changes nothing. Outside, about 41 percent of the overshoot is left
    // after 0.1 seconds, whatever the frame rate.
    x = Between(WithinBounds(x), x, std::exp(-springiness * seconds));
}

Tween LevelScrollController::GoTo(Vector target, float depth) {
    locked = true;
    return FlyTo({target, rest.z + depth, closeFieldOfView}).After(flightDelay);
}

Tween LevelScrollController::ResetDepth() {
    locked = false;
    return FlyTo({{Middle(), rest.at.y}, rest.z, RestingFieldOfView()});
}

Tween LevelScrollController::FlyTo(Pose goal) {
    motion.Stop();
    speed = 0;
    // A drag under way is dropped, and doesn't resume when the lock is lifted.
    finger.reset();
    return motion = AnimateShare(*this, motionDuration, Ease::InOutCubic, [this, from = CurrentPose(), goal](float share) {
               camera->object->position = Between(from.at, goal.at, share);
               camera->object->z = Between(from.z, goal.z, share);
               camera->fieldOfView = Between(from.fieldOfView, goal.fieldOfView, share);
           });
}

}
