/*
 * Turns what happens on the ride into wheel motion, effects, sounds and animations. Gestures play
 * once and fall back to the ride animation, while the mouth runs on a track of its own.
 */
#include "games/alphabet/minecart/Cart.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace alphabet {

void Cart::Settings(SettingList& list) {
    list("gravik", gravik)("wheels", wheels)("wheelSparks", wheelSparks)("smokeExplosion", smokeExplosion);
    list("spray", spray)("balloons", balloons);
}

void Cart::SpinWheels(float distance) {
    // 120 degrees a unit, so 3 units make a full turn; fmod keeps the angle from growing without
    // end.
    for (const Ref<Object>& wheel : wheels) wheel->rotation = std::fmod(wheel->rotation - distance * 120, 360.f);
}

void Cart::SetSparks(bool on) {
    if (on) wheelSparks->Play();
    else wheelSparks->Stop();
}

void Cart::SetSpray(bool on) {
    if (on) spray->Play();
    else spray->Stop();
}

void Cart::SetBalloons(bool on) {
    // RideOn calls this every frame; without the check the balloons would swell up anew each time.
    if (on == balloons->ActiveSelf()) return;
    balloons->SetActive(on);
    if (on) balloons->ScaleTo(std::exchange(balloons->scale, {}), 0.4f, Ease::OutBack);
}

void Cart::Jump() {
    Sounds::Of(*this).Play("jump");
    Gesture("leap");
}

void Cart::OnLanding() {
    Sounds::Of(*this).Play("land");
    smokeExplosion->Emit(8);
    Gesture("bump");
}

void Cart::OnGoingDown() {
    Sounds::Of(*this).Play("whoosh");
    Gesture("rush");
}

void Cart::SetMouth(const std::string& mood) {
    gravik->Play("mouth-" + mood, {.track = 1});
}

void Cart::Gesture(std::string_view animation) {
    gravik->PlayThenLoop(animation, "ride");
}

}
