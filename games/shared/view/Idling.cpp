#include "games/shared/view/Idling.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void Idling::Settings(SettingList& list) {
    list("spin", spin)("rock", rock)("bob", bob)("hop", hop)("every", every);
}

void Idling::Started() {
    const auto swing = [this](auto& value, auto by) {
        const auto to = std::exchange(value, value - by) + by;
        Animate(*this, value, to, every / 2, Ease::InOutSine).PingPong().Times(forEver).StartAt(Random(0, every));
    };
    if (rock != 0) swing(object->rotation, rock);
    if (bob != Vector{}) swing(object->position, bob);
    if (hop != 0) Hop();
}

Task<> Idling::Hop() {
    const Vector home = object->position, size = object->scale;
    for (co_await Seconds(Random(0, every / 2));; co_await Seconds(std::max(0.f, every - 0.9f))) {
        co_await object->ScaleTo(size * Vector{1.12f, 0.86f}, 0.14f, Ease::OutQuad);
        object->ScaleTo(size * Vector{0.95f, 1.06f}, 0.12f);
        co_await object->JumpTo(home, hop, 0.45f);
        co_await object->ScaleTo(size * Vector{1.1f, 0.9f}, 0.08f, Ease::OutQuad);
        co_await object->ScaleTo(size, 0.25f, Ease::OutBack);
    }
}

}
