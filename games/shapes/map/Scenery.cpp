/*
 * Moves the map's scenery: lifts whoever crosses a bridge, swings a pair of hammers until their
 * object is destroyed, and scrolls the picture of the water.
 */
#include "games/shapes/map/Scenery.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace shapes {

void MapBridge::Settings(SettingList& list) {
    list("length", length)("height", height);
}

float MapBridge::LiftAt(Vector point) const {
    const Vector away = point - object->WorldPosition();
    // The lift falls evenly from the middle to both ends. With length 4 and height 1, a point 1 to
    // the side is lifted by 0.5.
    return std::abs(away.y) < 2 ? height * std::max(0.f, 1 - std::abs(away.x) / (length / 2)) : 0;
}

void HammerAnimation::Settings(SettingList& list) {
    list("hammerLeft", hammerLeft)("hammerRight", hammerRight)("hammersScale", hammersScale);
}

Task<> HammerAnimation::Work() {
    shared::Sounds::Of(*this).Play("hammer");
    // Knock loops without end, so it is started and not awaited; Work alone decides when the
    // object goes.
    Knock(hammerLeft, -1);
    co_await Seconds(0.35);
    Knock(hammerRight, 1);
    co_await Seconds(3); // the dust settles
    object->Destroy();
}

Task<> HammerAnimation::Knock(Ref<Object> hammer, float side) {
    hammer->ScaleTo(Vector{side, 1} * hammersScale, 0.2f, Ease::OutBounce);
    hammer->ScaleTo({}, 0.2f, Ease::OutBounce).After(1);
    hammer->rotation = -70 * side;
    while (true) {
        co_await hammer->TurnTo(50 * side, 0.1f, Ease::InQuad);
        co_await hammer->TurnTo(-70 * side, 0.3f, Ease::InOutQuad).After(0.2f);
    }
}

void WaterFlowAnimation::Update() {
    constexpr double picturesPerSecond = 0.25;
    // The remainder keeps the offset below 1, taken as a double before the cast: at 10 seconds,
    // 2.5 becomes 0.5.
    object->Get<SpriteRenderer>().values.Set("_Offset", {0, float(std::fmod(GetClock().time * picturesPerSecond, 1))});
}

}
