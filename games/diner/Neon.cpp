#include "games/diner/Neon.h"
#include "engine/drawing/SpriteRenderer.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace kit::GameUtils;

namespace diner {

void Neon::Glow(float alpha) {
    object->Get<SpriteRenderer>().color.a = alpha;
}

Task<> Neon::TurnOn() {
    bool lit = false;
    for (float step = 0.04f; step < 0.5f; step *= 1.3f) {
        if (!Chance(0.15f)) lit = !lit;
        Glow(lit ? 1 : 0.25f);
        co_await Seconds(step);
    }
    for (;;) {
        Glow(1);
        co_await Seconds(Random(0, 5));
        for (int blinks = RandomInteger(1, 11); blinks > 0; --blinks) {
            Glow(RandomOf(1.f, 0.8f));
            co_await Seconds(0.1);
        }
    }
}

}
