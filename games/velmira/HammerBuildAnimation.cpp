/*
 * Plays the hammer's whole act as one routine as soon as the object is created. With three hits it
 * takes about 2.4 seconds, and the first blow lands after about one: 0.45 waiting, 0.4 spinning
 * in, 0.16 swinging.
 */
#include "games/velmira/HammerBuildAnimation.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace velmira {

void HammerBuildAnimation::Settings(SettingList& list) {
    list("hits", hits)("swingAngle", swingAngle)("hitDeltaAngle", hitDeltaAngle)("recoilAngle", recoilAngle)("dust", dust);
}

Task<> HammerBuildAnimation::Play() {
    object->scale = {};
    co_await Seconds(0.45);
    co_await Spin(1, Ease::InQuad);
    for (int hit = 0; hit < std::max(hits, 1); ++hit) {
        co_await object->TurnTo(swingAngle, 0.1f);
        object->PunchPosition({0, 0.06f}, 0.12f, 0.5f);
        shared::Sounds::Of(*this).Play("hit");
        // With the default angles the blow goes from 15 to -115 degrees, then recoils to 8.
        co_await object->TurnTo(swingAngle - hitDeltaAngle, 0.06f, Ease::InCubic);
        // Added to the parent, so that the dust does not turn and shrink with the hammer.
        object->Parent()->Add(dust);
        co_await Seconds(0.06);
        co_await object->TurnTo(recoilAngle, 0.08f);
        co_await Seconds(0.06);
    }
    co_await object->TurnTo(0, 0.1f);
    co_await Spin(0, Ease::OutQuad);
}

Task<> HammerBuildAnimation::Spin(float toScale, Ease ease) {
    object->ScaleTo(Vector::Both(toScale), 0.4f);
    co_await Animate(*this, object->rotation, 360, 0.4f, ease);
    // A full turn looks like none, and from 0 the next turn does not unwind 360 degrees.
    object->rotation = 0;
}

}
