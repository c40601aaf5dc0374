/*
 * Draws a two-state control from one number, `slid`, that runs after `on`. A tap goes through Set,
 * which raises `changed` only for a new value. LateUpdate reads `on` afresh, so a direct write to
 * it shows as well, without an event.
 */
#include "engine/canvas/Toggle.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Settings.h"

namespace engine {

void Toggle::Settings(SettingList& list) {
    Control::Settings(list);
    list("on", on)("mark", mark)("track", track)("knob", knob);
}

void Toggle::Created() {
    if (!mark && !knob) AddParts();
    Control::Created();
    // Starts at the end of the way, so that a control created on doesn't slide there first.
    slid = on;
    Show();
}

void Toggle::AddParts() {
    constexpr float round = 1000;
    track = AddPart(*object, "Track", palette::white);
    track->radius = round;
    Panel& disc = AddPart(*track->object, "Knob", palette::yellow);
    disc.radius = round;
    knob = Rect::Of(*disc.object);
    knob->SetAnchor(Anchor::LeftEdge);
}

void Toggle::Set(bool to) {
    if (std::exchange(on, to) != to) changed.Raise(to);
}

void Toggle::Clicked(Touch&) {
    if (Interactable()) Set(!on);
}

void Toggle::LateUpdate() {
    Control::LateUpdate();
    constexpr float slideSeconds = 0.12f;
    const float step = GetClock().unscaledFrameTime / slideSeconds;
    // A frame of 0.03 seconds makes a step of 0.25, so the whole way takes four such frames.
    slid = std::clamp(slid + (on ? step : -step), 0.f, 1.f);
    Show();
}

void Toggle::Show() {
    if (mark) mark->SetActive(on);
    if (track) track->fill = Between(palette::white, palette::green, slid);
    if (!knob) return;
    // Anchor and pivot move together, so the knob stays inside the track at both ends, whatever
    // the track's width.
    knob->anchorMin.x = knob->anchorMax.x = knob->pivot.x = slid;
    knob->size.x = knob->Size().y;
}

}
