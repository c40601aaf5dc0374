/*
 * Keeps a value between two ends and shows it by the anchors of fill and handle. A press or drag
 * becomes a share of the way, then a value in SetValue, which raises changed. LateUpdate writes
 * the share back into the anchors, so a value written directly shows from the next late update on.
 */
#include "engine/canvas/Slider.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Settings.h"

namespace engine {

void Slider::Settings(SettingList& list) {
    Control::Settings(list);
    list("min", min)("max", max)("value", value)("wholeNumbers", wholeNumbers)("upright", upright);
    list("fill", fill)("handle", handle);
}

void Slider::Created() {
    if (!fill && !handle) AddParts();
    Control::Created();
}

void Slider::AddParts() {
    constexpr float trackWidth = 26, handleWidth = 52;
    object->GetOrAdd<TouchRect>();
    Rect& track = Rect::Of(*AddPart(*object, "Track", palette::white).object);
    const Axis across = upright ? Axis::X : Axis::Y;
    Along(track.anchorMin, across) = Along(track.anchorMax, across) = 0.5f;
    Along(track.size, across) = trackWidth;
    // Shorter by one handle, so that the handle stays inside at both ends: 300 units leave a track
    // of 248, and the handle reaches 26 beyond it on either side.
    Along(track.size, Direction()) = -handleWidth;
    fill = Rect::Of(*AddPart(*track.object, "Fill", palette::teal).object);

    Panel& knob = AddPart(*track.object, "Handle", palette::yellow);
    knob.radius = handleWidth / 2;
    handle = Rect::Of(*knob.object);
    handle->SetAnchor(Anchor::Centre);
    handle->size = Vector::Both(handleWidth);
}

float Slider::Share() const {
    return max > min ? std::clamp((value - min) / (max - min), 0.f, 1.f) : 0;
}

void Slider::SetValue(float to) {
    // The inner max keeps the bounds in order for std::clamp even if max lies below min.
    to = std::clamp(wholeNumbers ? std::round(to) : to, min, std::max(min, max));
    if (std::exchange(value, to) != to) changed.Raise(to);
}

void Slider::LateUpdate() {
    Control::LateUpdate();
    const Axis axis = Direction();
    if (fill) Along(fill->anchorMax, axis) = Share();
    if (handle) Along(handle->anchorMin, axis) = Along(handle->anchorMax, axis) = Share();
}

bool Slider::Pressed(Touch& touch) {
    Control::Pressed(touch);
    touch.dragsAtOnce = Held();
    Dragged(touch);
    return true;
}

void Slider::Dragged(Touch& touch) {
    const Ref<Rect> moving = handle ? handle : fill;
    if (!moving || !Interactable()) return;
    const Rect& way = Rect::Of(*moving->object->Parent());
    const float share = Along((touch.In(*way.object) - way.Area().min) / way.Size(), Direction());
    // A way without length gives no finite share and is passed over. A finger beyond the ends
    // gives a share outside 0 to 1, which SetValue clamps.
    if (std::isfinite(share)) SetValue(Between(min, max, share));
}

}
