/*
 * Turns a tap into a request for a hint, but only while the lamp is full and unlocked. A tap that
 * is taken empties it at once, and it stays empty until someone calls FillLamp.
 */
#include "games/math/level/HintLamp.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace math {

void HintLamp::Settings(SettingList& list) {
    list("figure", figure)("light", light)("lampFillTime", lampFillTime);
}

void HintLamp::Clicked(Touch&) {
    answer.Complete();
    if (!filled || locked) {
        Sounds::Of(*this).Play("hint_not_ready");
        answer = object->PunchRotation(5, 0.9f, 1.5f);
        return;
    }
    Sounds::Of(*this).Play("hint");
    answer = object->ScaleTo({1.2f, 1.2f}, 0.3f, Ease::InOutCubic).PingPong().Times(2);
    // Cleared before `asked` is raised, so a further tap during the hint is refused.
    filled = false;
    figure->Loop("Idle");
    SetLevel(0, 0.5f);
    asked.Raise();
}

Task<> HintLamp::FillLamp() {
    co_await SetLevel(1, lampFillTime);
    if (object->Active()) Sounds::Of(*this).Play("hint_ready");
    figure->Loop("Idle_Full");
    // Set only after the light has risen, so taps during the filling still count as too early.
    filled = true;
}

Tween HintLamp::SetLevel(float share, float seconds) {
    return light->ScaleTo({1, share}, seconds, Ease::Linear);
}

}
