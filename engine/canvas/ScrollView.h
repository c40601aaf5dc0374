// Moves a content rectangle within its own, and clips it. A drag across its direction goes to the views around it.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/touch/Touch.h"

namespace engine {

// What happens at the content's ends: it springs back, it stops, or nothing.
NAMED_ENUM(ScrollMovement, Elastic, Clamped, Unrestricted);

class ScrollView : public Component, public Touchable {
public:
    // With the new Position, in the late update of each frame in which it changed.
    Event<Vector> scrolled;

    Ref<Rect> content; // none: the first child. Its parent's rectangle is the view.
    bool horizontal = false, vertical = true;
    ScrollMovement movement = ScrollMovement::Elastic;
    bool inertia = true, clips = true;
    float deceleration = 0.135f; // the share of its speed that is left after a second
    float elasticity = 0.1f;     // about the seconds that springing back takes
    float wheelStep = 90;
    Vector velocity; // in the view's units a second

    void Settings(SettingList& list) override;
    void Created() override;
    void Disabled() override { velocity = {}; }
    void LateUpdate() override;

    // 0 shows the content's left or lower end, 1 its right or upper end; beyond them it goes on. 0 if all of it is seen.
    Vector Position() const;
    void SetPosition(Axis axis, float share);
    // How much larger the content is than the view, as of the last arranging.
    Vector Range() const;
    bool Dragging() const { return drag && drag->down; }

    void TouchedWithin(Touch&) override { velocity = {}; }
    bool Pressed(Touch&) override { return false; }
    bool DragBegins(Touch& touch) override;
    void Dragged(Touch& touch) override;
    void DragEnded(Touch&) override { drag.reset(); }
    bool WheelTurned(Vector notches) override;

protected:
    // Where the content's offset was when the drag began. Dragged counts from here.
    Vector dragStartOffset;

private:
    bool Scrolls(Axis axis) const { return axis == Axis::X ? horizontal : vertical; }
    Box ViewArea() const;
    Box ContentArea() const;
    float Overshoot(Axis axis) const;
    void Shift(Axis axis, float by);
    void Glide(Axis axis, float seconds);

    std::shared_ptr<const Touch> drag;
    Vector dragStartPoint, lastOffset;
    std::optional<Vector> lastPosition;
};

}
