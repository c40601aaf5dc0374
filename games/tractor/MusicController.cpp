#include "games/tractor/MusicController.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace tractor {

std::string MusicChain::Next() {
    if (IsLooped()) return loop[turn++ % loop.size()];
    if (once.empty()) return "cycle";
    const std::string next = once.front();
    once.pop_front();
    return next;
}

void MusicChain::FinishLoop() {
    loop.clear();
    once = {"end", "intro"};
}

Task<> MusicController::Play() {
    const Ref<AudioSource> source = Sounds::Of(*this).NewSource(Channel::Music);
    for (;;) {
        source->PlayNext(AudioClip::Load(GetScope().resources, "sounds/hwmusic_" + chain.Next()));
        co_await NextFrame(); // a missing clip is over at once
        co_await Until([source] { return source->EndsSoon(); });
    }
}

}
