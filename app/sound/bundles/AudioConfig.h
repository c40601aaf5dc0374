// Where the four audio bundles of a language lie.
#pragma once
#include <optional>
#include <string>

namespace app {

struct FileConfig {
    std::string Url;
    std::string Hash; // tells versions apart: a cached copy serves only the same one
};

struct AudioConfig {
    std::optional<FileConfig> FxBundle, VoiceBundle, MusicBundle, AmbientBundle;
};

}
