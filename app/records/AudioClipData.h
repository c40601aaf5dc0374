// The channels of the sound service, and the name of a clip on one of them.
#pragma once
#include "engine/base/Strings.h"

namespace app {

// Default is no channel: nothing plays on it.
NAMED_ENUM(AudioChannelType, FX, Voice, Music, Ambient, Default);

inline constexpr AudioChannelType audioChannels[] = {AudioChannelType::Ambient, AudioChannelType::Music, AudioChannelType::Voice,
                                                     AudioChannelType::FX};

inline bool IsAudioChannel(AudioChannelType type) {
    return type >= AudioChannelType::FX && type < AudioChannelType::Default;
}

struct AudioClipData {
    AudioClipData(AudioChannelType channel, std::string_view id) : ChanelType(channel), Id(engine::Trim(id)) {}
    bool operator==(const AudioClipData&) const = default;

    AudioChannelType ChanelType;
    std::string Id;
};

}
