// Lets a finger drag a camera within limits. It lies behind the whole scene, so it gets the touches that nothing else takes.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/touch/Touch.h"

namespace shared {

class CameraPan : public engine::Component, public engine::Touchable {
public:
    // A finger was lifted at this point of the world, and had neither dragged nor come down `unseen`.
    engine::Event<engine::Vector> tapped;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;
    void Disabled() override;
    bool Pressed(engine::Touch& touch) override;
    // Also of a finger whose press something below its object took.
    bool DragBegins(engine::Touch& touch) override;
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;
    void DragEnded(engine::Touch& touch) override;

    // As near to it as the limits let it. A drag ends the glide.
    void JumpTo(engine::Vector centre);
    engine::Tween GlideTo(engine::Vector centre, float seconds);
    // Glides there if a hand that points at it would point out of the screen. False if a finger stopped that.
    engine::Task<bool> BringIntoView(engine::Vector place);

    // The view stays inside. Along a side that is shorter than the view it stays in the middle: give no height to pan sideways.
    engine::Box limits;

private:
    engine::Vector WithinLimits(engine::Vector centre) const;

    engine::Ref<engine::Camera> camera;
    float inertia = 0; // the share of its speed that a camera which was let go keeps after a second

    int finger = 0; // the latest leads
    bool dragging = false;
    engine::Vector lastPoint;
    engine::Vector lastCentre, drift; // where it was a frame ago, and its speed
    engine::Tween glide;
};

}
