// One channel of an audio description, the remote list of where the clips lie. A module's sound set has the same form.
#pragma once
#include "app/records/AudioClipData.h"

namespace engine {
class JsonMembers;
}

namespace app {

struct AudioFileData {
    std::string ClipId;
    std::string UrlToFile; // may have a custom scheme, or be a "$" variable
    void Describe(engine::JsonMembers& members);
};

struct AudioFilesDatabase {
    AudioChannelType Type = AudioChannelType::FX;
    std::vector<AudioFileData> AudioFiles;
    void Describe(engine::JsonMembers& members);
};

using AudioDescription = std::vector<AudioFilesDatabase>;

}
