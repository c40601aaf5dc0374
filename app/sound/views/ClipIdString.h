// A setting that names a clip. In a file it is the id as a plain text.
#pragma once
#include "engine/scene/Settings.h"

namespace app {

struct ClipIdString {
    std::string clipId;
    operator const std::string&() const { return clipId; }
};

inline void Read(ClipIdString& id, const engine::Node& from) {
    engine::Read(id.clipId, from);
}

}
