/*
 * Drives a Rehearsal with random taps and drags, aimed at points that are drawn until one suits.
 */
#include "engine/RandomFinger.h"
#include "engine/touch/TouchRouter.h"

namespace engine {

Vector RandomFinger::Somewhere() {
    for (int tries = 0;; ++tries) {
        const Vector point = game.screenSize * Vector{Share(), Share()};
        const Ref<Drawable> under = game.Get<TouchRouter>().Under(point).drawable;
        // An empty place is refused eight times and accepted from the ninth try on.
        if (under ? !avoids(*under->object) : tries >= 8) return point;
        if (tries >= 100) return {}; // what it avoids covers the screen
    }
}

void RandomFinger::Touch() {
    const float choice = Share();
    // 63 in 100 are taps, 27 are drags, and 10 are drags while finger 1 rests.
    if (choice < 0.63f) return game.Tap(Somewhere());
    if (choice < 0.9f) return Drag();
    game.Press(Somewhere(), 1);
    Drag();
    game.Release(1);
}

void RandomFinger::Drag() {
    const Vector from = Somewhere();
    game.Drag(from, Somewhere(), 0.2f);
}

}
