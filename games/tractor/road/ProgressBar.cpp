/*
 * Stretches the fill to the target's share of the way between two x positions, and slides the bar
 * in and out.
 */
#include "games/tractor/road/ProgressBar.h"
#include "engine/canvas/Rect.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace tractor {

void ProgressBar::Settings(SettingList& list) {
    list("target", target)("fill", fill)("shownY", shownY);
}

void ProgressBar::Initialize(float from, float to) {
    startX = from;
    endX = to;
}

void ProgressBar::Update() {
    // Equal ends, as before Initialize, would divide by zero. From 40 to 140, a target at 65 fills
    // 0.25.
    fill->anchorMax.x = startX == endX ? 0 : std::clamp((target->position.x - startX) / (endX - startX), 0.f, 1.f);
}

void ProgressBar::SlideTo(float y) {
    StopTweens();
    Animate(*this, object->Get<Rect>().offset.y, y, 1);
}

}
