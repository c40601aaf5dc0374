/*
 * Tips a bucket towards its target on a press, bursts particles in the paint's colour, raises
 * poured and swings back. Fill must come first, as it sets both colour and target.
 */
#include "games/tractor/stations/ColoringBucket.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace tractor {

void ColoringBucket::Fill(const Paint& paint, Vector target) {
    paintTarget = target;
    object->At("Paint")->Get<SpriteRenderer>().color = Color::Hex(paint.rgb);
    object->FindBelow<ParticleSystem>()->colors = {Color::Hex(paint.rgb)};
}

bool ColoringBucket::Pressed(Touch&) {
    if (!pouring) Pour();
    return true;
}

Task<> ColoringBucket::Pour() {
    pouring = true;
    shared::Sounds::Of(*this).Play("paint");
    // A target straight above, at 90 degrees, needs no tilt; one directly to the left, at 180,
    // needs a quarter turn.
    co_await object->TurnTo(std::abs((paintTarget - object->WorldPosition()).Angle()) - 90, 0.2f, Ease::InQuad);
    object->FindBelow<ParticleSystem>()->Emit(24);
    co_await object->PunchScale({0.3f, 0.45f}, 0.2f);
    poured.Raise();
    // The bucket stays tipped and ignores further presses until this pause is over.
    co_await Seconds(0.9);
    object->TurnTo(0, 0.1f, Ease::InQuad);
    pouring = false;
}

}
