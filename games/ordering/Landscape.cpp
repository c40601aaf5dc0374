#include "games/ordering/Landscape.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace ordering {

void Landscape::Settings(SettingList& list) {
    list("ambient", ambient)("sounds", sounds)("pause", pause);
}

Task<> Landscape::PlaySounds() {
    Sounds::Of(*this).Play(ambient);
    while (!sounds.empty()) {
        co_await Seconds(pause.Any());
        Sounds::Of(*this).Play(Random(sounds));
    }
}

}
