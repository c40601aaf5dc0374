// The child's eye in a level: a finger drags it sideways, and it flies into the depth to a hideout and back.
// It lies above the scenery, so that a drag may begin on a hideout.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/touch/Touch.h"

namespace seek {

class LevelScrollController : public engine::Component, public engine::Touchable {
public:
    engine::Event<> dragBegan;

    void Settings(engine::SettingList& list) override;
    void Created() override { rest = CurrentPose(); }
    void Update() override;
    bool Pressed(engine::Touch&) override;
    bool DragBegins(engine::Touch& touch) override;
    void Dragged(engine::Touch& touch) override;
    void DragEnded(engine::Touch& touch) override;

    // The first time, it also puts the view in the middle, or at the left end of a level that is wider.
    void SetWidth(float levelWidth);
    // Until ResetDepth, it cannot be dragged.
    engine::Tween GoTo(engine::Vector target, float depth);
    // It stays where it is sideways.
    engine::Tween ResetDepth();

    float Middle() const { return camera->object->position.x; }
    // What it sees at this depth when it is at rest.
    engine::Box RestingView(float depth) const;
    // In pixels.
    engine::Vector OnScreen(const engine::Object& seen, engine::Vector inIt = {}) const;
    bool InView(const engine::Object& seen) const;
    const engine::Camera& GetCamera() const { return *camera; }

private:
    struct Pose {
        engine::Vector at;
        float z = 0, fieldOfView = 0;
    };
    // A narrow screen sees as much of the level as a usual one does, and more of the sky.
    float RestingFieldOfView() const;
    Pose CurrentPose() const { return {camera->object->position, camera->object->z, camera->fieldOfView}; }
    engine::Tween FlyTo(Pose goal);
    float WithinBounds(float x) const;

    engine::Ref<engine::Camera> camera;
    float frontDepth = 0; // what lies there follows the finger
    float margin = 2;     // seen there beyond the level's ends
    float motionDuration = 0.7f, closeFieldOfView = 75;

    Pose rest;
    float width = 0, speed = 0;
    std::optional<int> finger;
    float draggedFrom = 0;
    engine::Tween motion;
    bool locked = false;
};

}
