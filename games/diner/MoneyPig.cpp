/*
 * Shows an amount of coins on the pig and plays its animations. SetAmount changes the number
 * silently, while AddCoin also plays the coin animation.
 */
#include "games/diner/MoneyPig.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace diner {

void MoneyPig::Settings(SettingList& list) {
    list("anim", anim)("money", money)("fromCorner", fromCorner);
}

void MoneyPig::LateUpdate() {
    // Without an offset the pig stays where the scene put it; with one it is placed anew each
    // frame, so it follows the camera and the window's size.
    if (!fromCorner) return;
    const Box view = Camera::Main()->WorldBounds();
    object->position = Vector{view.max.x, view.min.y} + *fromCorner;
}

bool MoneyPig::Pressed(Touch&) {
    AnimateTap();
    shared::Sounds::Of(*this).Play("coinBagTap");
    return true;
}

void MoneyPig::SetAmount(int coins) {
    amount = coins;
    money->text = std::to_string(amount);
}

void MoneyPig::AddCoin() {
    SetAmount(amount + 1);
    Animate("Coin", 0.9f);
}

void MoneyPig::Animate(std::string_view name, float speed) {
    anim->PlayThenLoop(name, "Idle", {.speed = speed});
}

}
