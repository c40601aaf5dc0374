// Moves the camera on its object softly within bounds, and zooms it. A CameraDragHandler lets the child pan it.
#pragma once
#include "engine/drawing/Camera.h"
#include "games/shared/lessons/InputElements.h"

namespace engine {
struct Finger;
enum class Key;
}

namespace shared {

// ClampToBounds shrinks the view until it fits the bounds; Maximize first makes it as large as they are.
NAMED_ENUM(FitSizeType, None, ClampToBounds, Maximize);

class CameraController : public engine::Component {
public:
    // Sides that are left out stay as they are.
    struct Markers {
        engine::Ref<engine::Object> left, right, top, bottom;
    };

    // From 0 to 1 on both axes, within the initial bounds.
    engine::Event<engine::Vector> OnChangeRelativePosition;
    engine::Event<engine::Box> OnUpdateMoveBounds;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // What may be seen. A view that is larger rests on the right and the bottom side. Neither moves the camera.
    void SetMoveBounds(const Markers& markers, bool alsoSetInitial = false, FitSizeType fit = FitSizeType::None);
    void SetMoveBounds(engine::Box bounds, bool alsoSetInitial = false, FitSizeType fit = FitSizeType::None);
    const engine::Box& MoveBounds() const { return moveBounds; }
    void SetCameraBoundMaxY(float y) { moveBounds.max.y = y; }
    void ReturnCameraToMoveBounds(bool instant = false);

    // As near as the bounds allow. co_await says whether it arrived: another move takes over.
    engine::Task<> MoveTo(engine::Vector target, std::optional<float> moveSpeed = {});
    void JumpTo(engine::Vector target);
    // While a MoveTo runs, no finger moves it.
    bool Locked() const { return locked; }

    // Answers the multiplier within its limits.
    float SetZoom(float multiplier, bool instant = false, std::function<void()> onEndZoom = {});
    engine::Vector RelativePosition() const;
    engine::Camera& GetCamera() const { return object->Get<engine::Camera>(); }

    // The offset is in screens.
    void StartPan();
    void Pan(engine::Vector offset);
    void EndPan();
    void Translate(engine::Vector direction);

private:
    engine::Box Centres(const engine::Box& bounds) const;
    void FitSize(FitSizeType fit);
    void HeadFor(engine::Vector target);
    void Place(engine::Vector at);
    engine::Task<> Zoom(float size, std::function<void()> onEnd);

    engine::Box moveBounds{{-1000, -1000}, {1000, 1000}}, initialBounds;
    FitSizeType fitSizeTypeOnStart = FitSizeType::None;
    float distanceThreshold = 0.05f, maxMoveSpeed = 30, defaultMoveSpeed = 2, translateSpeed = 4;
    float panSpeed = 12, panInertion = 0.3f, stopPanInertionMultiplier = 2.5f;
    float zoomSpeed = 1, maxZoomMultiplier = 2;

    std::optional<engine::Vector> desired, panStart;
    engine::Vector velocity;
    float moveTime = 2, initialZoom = 5;
    bool locked = false;
    engine::Completion<> arrival;
    engine::Task<> zooming;
};

// Lies over or behind the scene, and pans the camera with the finger that presses it.
class CameraDragHandler : public InputElement {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;

private:
    engine::Ref<CameraController> controller;
    bool horizontal = true, vertical = true;
    std::shared_ptr<const engine::Touch> finger;
};

// On or below the controller's object: pushes the camera while a DragableObject is held at one edge of the view.
class BorderTrigger : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    engine::Vector direction{1, 0};
    float size = 2; // of the strip, whose middle is the edge
};

// A layer that goes against the camera, by up to its amplitude at the ends of the initial bounds.
class ParallaxObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    void Follow(engine::Vector relative);

    engine::Vector parallaxAmplitude, zero;
    bool inverseScroll = false, useParallaxForLocalPosition = true;
};

// For developers, beside a controller. The mouse pans, the wheel zooms, and W, A, S, D or the side arrows push.
// Enter goes to the origin, a second finger to where it is, Space takes the markers anew, and End makes all that instant, or
// soft.
class TestCameraController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    void OnFinger(const engine::Finger& finger);
    void OnKey(engine::Key key);
    void OnTyped(const std::string& text);
    void GoTo(engine::Vector target);

    engine::Ref<CameraController> controller;
    CameraController::Markers markers;
    float moveSpeed = 10, zoom = 1;
    bool pans = true; // false where a CameraDragHandler does
    bool forced = false;
    std::optional<int> panning; // the finger
    engine::Vector pressedAt;
};

}
