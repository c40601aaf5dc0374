// The four kinds of sound for which a parent sets a level.
#pragma once
#include "engine/base/Names.h"

namespace shared {

NAMED_ENUM(Channel, FX, Voice, Music, Ambient);

inline constexpr Channel allChannels[] = {Channel::FX, Channel::Voice, Channel::Music, Channel::Ambient};

}
