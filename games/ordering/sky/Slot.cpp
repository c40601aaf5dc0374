/*
 * Shows whether a slot is filled and whether the line between two slots is lit. A Link has to be
 * joined first, which fixes its ends, points and widths, and can then be checked. Both checks end
 * in SetLit, which fades colour and width together.
 */
#include "games/ordering/sky/Slot.h"
#include "engine/base/Random.h"
#include "engine/drawing/Line.h"
#include "engine/scene/Settings.h"
#include "games/ordering/sky/Star.h"

using namespace engine;

namespace ordering {

void Slot::Settings(SettingList& list) {
    list("highlight", highlight)("ring", ring);
}

void Slot::Update() {
    ring->shown = !star;
}

bool Slot::FilledCorrect() const {
    return star && star->info.FitsSlotOf(info);
}

void Link::Settings(SettingList& list) {
    list("activeColor", activeColor)("inactiveColor", inactiveColor);
    list("activeWidth", activeWidth)("inactiveWidth", inactiveWidth)("fadeTime", fadeTime);
}

void Link::Join(Slot& start, Slot& end) {
    from = start;
    to = end;
    // This scales the link's own widths, so a second Join would scale them again.
    const float thickness = Random(0.85f, 1.15f);
    activeWidth *= thickness;
    inactiveWidth *= thickness;
    LineRenderer& line = object->Get<LineRenderer>();
    line.points = {start.object->position, end.object->position};
    line.color = inactiveColor;
    line.stroke.width = inactiveWidth;
}

void Link::Check() {
    SetLit(from->FilledCorrect() && to->FilledCorrect());
}

void Link::CheckInitially() {
    SetLit(!from->info.IsFlowing && !to->info.IsFlowing);
}

void Link::SetLit(bool lit) {
    LineRenderer& line = object->Get<LineRenderer>();
    // Ends a fade still under way, which would otherwise go on changing the same colour and width.
    line.StopTweens();
    line.ColorTo(lit ? activeColor : inactiveColor, fadeTime, Ease::Linear);
    Animate(line, line.stroke.width, lit ? activeWidth : inactiveWidth, fadeTime, Ease::Linear);
}

}
