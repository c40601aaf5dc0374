// The hero's sounds, by the ground that he walks on.
#pragma once
#include "engine/base/Names.h"
#include "engine/flow/Owner.h"

namespace shared {

NAMED_ENUM(HeroAudioPresetType, None, Shiphold, Wood, Stone, Grass);
NAMED_ENUM(HeroSoundType, Footstep, StartWalk, StopWalk, Sniff, Jump, Landing, OnTap);

struct HeroAudioController {
    void PlayByType(const engine::Owner& hero, HeroSoundType type) const;

    HeroAudioPresetType AudioPresetType = HeroAudioPresetType::None; // all but stone and grass sound like wood
    bool Mute = false;
};

}
