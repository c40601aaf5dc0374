/*
 * Points the line anew in each LateUpdate while it is shown, so that it follows its object; the
 * fades change only its colour.
 */
#include "games/balance/level/InputVisualLine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace balance {

void InputVisualLine::Settings(SettingList& list) {
    list("showColor", showColor)("hideColor", hideColor)("fadeTime", fadeTime);
}

void InputVisualLine::Created() {
    line = object->GetOrAdd<LineRenderer>();
    line->inWorld = true;
    line->shown = false;
    line->color = hideColor;
}

void InputVisualLine::LateUpdate() {
    if (line->shown) line->points = {object->WorldPosition(), target};
}

void InputVisualLine::ShowLine() {
    // A fade-out still running would hide the line again at its end.
    line->StopTweens();
    line->shown = true;
    line->ColorTo(showColor, fadeTime, Ease::Linear);
}

void InputVisualLine::HideLine() {
    line->StopTweens();
    line->ColorTo(hideColor, fadeTime, Ease::Linear).OnComplete([faded = line] { faded->shown = false; });
}

}
