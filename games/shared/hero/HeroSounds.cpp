/*
 * Chooses the hero's sound from what he does and the ground he is on, and plays it unless he is
 * muted.
 */
#include "games/shared/hero/HeroSounds.h"
#include "engine/base/Random.h"
#include "games/shared/sound/Sounds.h"

namespace shared {

static std::string SoundOf(HeroSoundType type, HeroAudioPresetType preset) {
    const std::string ground = preset == HeroAudioPresetType::Stone   ? "stone"
                               : preset == HeroAudioPresetType::Grass ? "grass"
                                                                      : "wood";
    switch (type) {
    // One of several recordings, so that steps do not sound alike: on stone it may be
    // "fx_gravik_step_stone_03".
    case HeroSoundType::Footstep: return "fx_gravik_step_" + ground + "_0" + std::to_string(engine::RandomInteger(1, 5));
    case HeroSoundType::StopWalk: return "fx_gravik_stop_" + ground;
    case HeroSoundType::Landing: return "fx_gravik_land_" + ground;
    case HeroSoundType::Sniff: return "fx_gravik_sniff";
    case HeroSoundType::Jump: return "fx_gravik_jump";
    // These two have no sound here; they leave the switch for the empty id, which PlayByType
    // passes over.
    case HeroSoundType::StartWalk:
    case HeroSoundType::OnTap: break;
    }
    return "";
}

void HeroAudioController::PlayByType(const engine::Owner& hero, HeroSoundType type) const {
    // The id is made afresh for each call, so a changed AudioPresetType is heard from the next
    // step on.
    if (const std::string id = SoundOf(type, AudioPresetType); !Mute && !id.empty()) Sounds::Of(hero).Play(id);
}

}
