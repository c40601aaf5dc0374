/*
 * Scrolls by changing the content's offset, which goes through Shift. A drag sets the offset from
 * where it began, while LateUpdate measures the velocity; once the finger is gone, Glide uses that
 * velocity up. Overshoot tells how far the content stands past its ends, and the callers decide
 * how much of that to take back. LateUpdate ends by comparing Position with the last one, and so
 * raises scrolled at most once a frame.
 */
#include "engine/canvas/ScrollView.h"
#include "engine/base/Approach.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Settings.h"

namespace engine {

// In units, and in lengths of the view a second: less than this cannot be seen.
static constexpr float restingDistance = 0.01f, restingSpeed = 0.002f;

void ScrollView::Settings(SettingList& list) {
    list("content", content)("horizontal", horizontal)("vertical", vertical)("movement", movement)("inertia", inertia);
    list("clips", clips)("deceleration", deceleration)("elasticity", elasticity)("wheelStep", wheelStep);
}

void ScrollView::Created() {
    Rect::Of(*object);
    if (clips) object->GetOrAdd<RectClip>();
    if (!object->Find<Graphic>()) object->Add<TouchRect>();
    if (!content && !object->Children().empty()) content = Rect::Of(*object->Children().front());
}

Box ScrollView::ViewArea() const {
    return Rect::Of(*content->object->Parent()).Area();
}

Box ScrollView::ContentArea() const {
    // Brings the position in step with an offset that was just written, before it is measured in
    // the parent's space.
    content->PlaceNow();
    return content->object->Local()(content->Area());
}

Vector ScrollView::Range() const {
    if (!content) return {};
    const Vector more = ContentArea().Size() - ViewArea().Size();
    return {std::max(more.x, 0.f), std::max(more.y, 0.f)};
}

Vector ScrollView::Position() const {
    const Vector range = Range();
    Vector shares;
    // A content of 1400 in a view of 400 has a range of 1000. With its low end 1000 below the
    // view's, the share is 1. An axis without range stays at 0, which also avoids dividing by it.
    for (Axis axis : bothAxes)
        if (Along(range, axis) > restingDistance)
            Along(shares, axis) = Along(ViewArea().min - ContentArea().min, axis) / Along(range, axis);
    return shares;
}

void ScrollView::SetPosition(Axis axis, float share) {
    if (!content) return;
    object->Get<Rect>().ArrangeNow(); // the content may just have been filled
    // A larger share moves the content down or left, hence the old share minus the new: from 0 to
    // 0.25 over a range of 500 shifts by -125. Shares beyond 0 and 1 are not clamped here.
    Shift(axis, (Along(Position(), axis) - share) * Along(Range(), axis));
    Along(velocity, axis) = 0;
}

// How far the content stands beyond where it may. One that is smaller than the view rests where its pivot says.
float ScrollView::Overshoot(Axis axis) const {
    if (movement == ScrollMovement::Unrestricted) return 0;
    const Box view = ViewArea();
    const Box area = ContentArea();
    const float spare = Along(view.Size() - area.Size(), axis);
    const float lowEnd = Along(area.min - view.min, axis);
    // Content of 1400 in a view of 400 has a spare of -1000, so its low end may lie from -1000 to
    // 0; at -1100 the overshoot is -100. Content of 300 with its pivot at 0.5 rests at 50.
    return lowEnd - (spare > 0 ? spare * Along(content->pivot, axis) : std::clamp(lowEnd, spare, 0.f));
}

void ScrollView::Shift(Axis axis, float by) {
    // Takes up a move from outside first. Otherwise the second PlaceNow would find the object
    // elsewhere than it was left, and overwrite the offset together with this shift.
    content->PlaceNow();
    Along(content->offset, axis) += by;
    content->PlaceNow();
}

bool ScrollView::DragBegins(Touch& touch) {
    if (!content || Dragging()) return false;
    const Object& view = *content->object->Parent();
    const Vector way = touch.In(view) - touch.In(view, touch.began);
    if (!Scrolls(std::abs(way.x) > std::abs(way.y) ? Axis::X : Axis::Y)) return false;
    drag = touch.Keep();
    content->PlaceNow();
    // Counted from where the finger is now and not from where it touched, so that the content does
    // not jump by the way already gone.
    dragStartPoint = touch.In(view);
    dragStartOffset = lastOffset = content->offset;
    return true;
}

// The farther it is pulled, the less it gives; never more than the view's length.
static float Stretched(float pull, float viewLength) {
    // A pull of 100 in a view of 400 gives a tension of 55 and moves 400 * 55 / 455, about 48. The
    // test for 0 keeps an empty view from dividing 0 by 0.
    const float tension = 0.55f * std::abs(pull);
    return tension > 0 ? std::copysign(viewLength * tension / (tension + viewLength), pull) : 0;
}

void ScrollView::Dragged(Touch& touch) {
    if (!content || drag.get() != &touch) return;
    const Vector to = dragStartOffset + touch.In(*content->object->Parent()) - dragStartPoint;
    for (Axis axis : bothAxes) {
        if (!Scrolls(axis) || !std::isfinite(Along(to, axis))) continue;
        // Goes the whole way first, then gives back what the ends do not allow. As the target
        // counts from the drag's start, the stretching does not build up from one move to the
        // next.
        Shift(axis, Along(to - content->offset, axis));
        const float over = Overshoot(axis);
        const float allowed = movement == ScrollMovement::Elastic ? Stretched(over, Along(ViewArea().Size(), axis)) : 0;
        Shift(axis, allowed - over);
    }
}

bool ScrollView::WheelTurned(Vector notches) {
    // A view that scrolls only sideways also answers an upright wheel. One that scrolls both ways
    // goes sideways only if the sideways turn is the larger.
    const Axis axis = vertical && !(horizontal && std::abs(notches.x) > std::abs(notches.y)) ? Axis::Y : Axis::X;
    if (!Scrolls(axis) || wheelStep == 0 || Along(Range(), axis) <= 0) return false;
    const float turn = axis == Axis::X ? notches.y - notches.x : -notches.y;
    Shift(axis, turn * wheelStep);
    Shift(axis, -Overshoot(axis));
    velocity = {};
    return true;
}

void ScrollView::Glide(Axis axis, float seconds) {
    float& speed = Along(velocity, axis);
    const float over = Overshoot(axis);
    if (movement == ScrollMovement::Elastic && std::abs(over) > restingDistance)
        return Shift(axis, SmoothDamp(over, 0, speed, elasticity, seconds) - over);
    const bool glides = inertia && std::abs(speed) > restingSpeed * Along(ViewArea().Size(), axis);
    // A power of the time, so that the frame rate does not matter: with 0.135, half a second
    // leaves about 0.37 of the speed.
    speed = glides ? speed * std::pow(deceleration, seconds) : 0;
    if (speed == 0 && over == 0) return;
    Shift(axis, speed * seconds - over);
    if (const float beyond = Overshoot(axis); movement == ScrollMovement::Clamped && beyond != 0) {
        Shift(axis, -beyond);
        speed = 0;
    }
}

void ScrollView::LateUpdate() {
    if (!content) return;
    if (!lastPosition) object->Get<Rect>().ArrangeNow();
    const float seconds = GetClock().unscaledFrameTime;
    if (Dragging() && seconds > 0) {
        // Smooths the speed over frames: one of 0.01 seconds counts for a fifth, one of 0.05 or
        // more replaces the old value.
        velocity = Between(velocity, (content->offset - lastOffset) / seconds, std::min(seconds * 20, 1.f));
        lastOffset = content->offset;
    } else {
        for (Axis axis : bothAxes)
            if (Scrolls(axis)) Glide(axis, seconds);
    }
    const Vector position = Position();
    // An empty lastPosition differs from any position, so the first update with content raises the
    // event too.
    if (std::exchange(lastPosition, position) != position) scrolled.Raise(position);
}

}
