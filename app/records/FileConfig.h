// Where a file of the content lies.
// Nothing that the app runs uses it today.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

// The hash tells versions apart: a cached copy serves only the same one.
struct FileConfig {
    std::string Url, Hash;
    void Describe(engine::JsonMembers& members);
};

struct FileNameConfig : FileConfig {
    std::string Name;
    void Describe(engine::JsonMembers& members);
};

// The four audio bundles of a language.
struct AudioConfig {
    std::optional<FileConfig> FxBundle, VoiceBundle, MusicBundle, AmbientBundle;
    void Describe(engine::JsonMembers& members);
};

}
