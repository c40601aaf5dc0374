#include "games/shared/view/Idling.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void Idling::Settings(SettingList& list) {
    list("spin", spin)("rock", rock)("bob", bob)("every", every);
}

void Idling::Started() {
    const auto swing = [this](auto& value, auto by) {
        const auto to = std::exchange(value, value - by) + by;
        Animate(*this, value, to, every / 2, Ease::InOutSine).PingPong().Times(forEver).StartAt(Random(0, every));
    };
    if (rock != 0) swing(object->rotation, rock);
    if (bob != Vector{}) swing(object->position, bob);
}

}
