// One finger from its press to its release, and the components that answer it.
#pragma once
#include "engine/drawing/View.h"

namespace engine {

// Kept up to date while the finger is down. Whoever wants to follow it holds on to Keep().
struct Touch : std::enable_shared_from_this<Touch> {
    std::shared_ptr<const Touch> Keep() const { return shared_from_this(); }
    // The one through which it was pressed; none on the overlay.
    Ref<Camera> GetCamera() const { return view.camera; }
    // Where the finger is now, as that camera sees it now: at a depth of the world, and in an object's own units.
    Vector InWorld(float depth = 0) const;
    Vector In(const Object& object) const { return In(object, at); }
    Vector In(const Object& object, Vector screenPoint) const;
    // Farther from where it began than a small finger slips in a tap: 3 mm on a phone, more where the screen is larger.
    bool Slipped() const { return Distance(at, began) > 0.05f * std::min(view.pixels.x, view.pixels.y); }

    int id = 0;
    Vector at, began, moved;      // in pixels from the screen's lower left; `moved` is the last step
    Ref<Object> touched, over;    // what lay under it at the press, and at its last move
    Ref<Object> pressed, dragged; // who took the press, who took the drag
    bool down = true;
    bool cancelled = false;   // it ended without being lifted
    bool mayClick = true;     // until somebody else takes the drag
    bool unseen = false;      // what it came down on has only just come: it may press and drag, but choose nothing
    bool tapsOn = false;      // the fingers had not rested for a second before it: who taps on has not looked up yet
    bool dragsAtOnce = false; // Pressed may set this: the least move is then a drag
    View view;                // as of the press
};

// Implemented by components. A touch on a drawable goes to the nearest object from there upwards on which any says yes,
// and there to all that do. They hear nothing while they are not running.
class Touchable {
public:
    Touchable();
    virtual ~Touchable() = default;

    // Told to all from the touched object upwards, before anyone is asked.
    virtual void TouchedWithin(Touch&) {}
    virtual bool Pressed(Touch&) { return true; }
    // Wherever the finger is, also after a cancel.
    virtual void Released(Touch&) {}
    // After Released, if the finger was lifted over it and no other object took the drag.
    virtual void Clicked(Touch&) {}

    // Asked once, when the finger has come a little way from `began`.
    virtual bool DragBegins(Touch&) { return false; }
    virtual void Dragged(Touch&) {}
    // Last of all, wherever the finger is, also after a cancel.
    virtual void DragEnded(Touch&) {}
    // The touch's `dragged` was let go over it.
    virtual bool Dropped(Touch&) { return false; }

    // A finger that is down came over it or anything below it, or left; lifting leaves.
    virtual void Entered(Touch&) {}
    virtual void Exited(Touch&) {}
    virtual bool WheelTurned(Vector /*notches*/) { return false; }
};

// Implemented by components that can let touches pass through all on and below their object.
class TouchFilter {
public:
    virtual ~TouchFilter() = default;
    virtual bool CanBeTouched() const = 0;
};

}
