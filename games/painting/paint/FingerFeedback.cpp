/*
 * Turns the input's touch events into a moving state, and that state into sound and trail. A touch
 * starts as moving. Follow then judges the steps in batches, and SetMoving acts on changes alone.
 */
#include "games/painting/paint/FingerFeedback.h"
#include "engine/scene/Settings.h"
#include "games/painting/paint/InputController.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace painting {

void FingerFeedback::Settings(SettingList& list) {
    list("input", input)("trail", trail)("minDeltasCount", minDeltasCount)("deltaMoveThreshold", deltaMoveThreshold);
}

void FingerFeedback::Created() {
    input->startTouch.Subscribe(*this, [this] {
        last.reset();
        squares = steps = 0;
        SetMoving(true);
    });
    input->holding.Subscribe(*this, &FingerFeedback::Follow);
    input->stopTouch.Subscribe(*this, [this] { SetMoving(false); });
}

void FingerFeedback::SetColor(std::optional<Color> now) {
    const bool wasMoving = moving;
    // Stops under the old colour first, since SetMoving picks the sound's name from `color`;
    // otherwise the old sound would play on.
    SetMoving(false);
    color = now;
    if (color) trail->colors = {*color, *color, Color{}};
    SetMoving(wasMoving);
}

void FingerFeedback::Follow(Vector at) {
    trail->object->SetWorldPosition(at);
    const Vector step = at - std::exchange(last, at).value_or(at);
    squares += Dot(step, step);
    if (++steps < minDeltasCount) return;
    // Twenty steps of 0.08 add up to 0.128 and count as moving; twenty of 0.05 give 0.05, which is
    // rest.
    SetMoving(squares >= deltaMoveThreshold);
    squares = steps = 0;
}

void FingerFeedback::SetMoving(bool now) {
    if (std::exchange(moving, now) == now) return;
    const char* sound = color ? "brushPaint" : "brushErase";
    if (moving) shared::Sounds::Of(*this).Play(sound);
    else shared::Sounds::Of(*this).Stop(sound);
    if (moving && color) trail->Play();
    else trail->Stop();
}

}
