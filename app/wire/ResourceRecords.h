// The content API's answers about where a client's content lives.
// No request of today's app uses them.
#pragma once
#include "app/records/FileConfig.h"
#include "app/wire/BaseResponse.h"
#include "kit/content/StaticConfig.h"
#include <map>

namespace app {

// From a key to its text.
using TextConfig = std::map<std::string, std::string>;

// With one weight for each pack.
struct CasualPacksConfig {
    std::optional<std::vector<FileNameConfig>> List;
    std::optional<std::vector<std::uint8_t>> Probability;
    void Describe(engine::JsonMembers& members);
};

// The server spells CdnUrl with a Cyrillic first letter.
struct ContentLocalizationViewResponse : BaseResponse {
    std::optional<std::string> CdnUrl;
    std::optional<kit::MinigameSessionConfig> MinigameSessionConfig;
    std::optional<FileConfig> Text;
    std::optional<AudioConfig> Audio;
    std::optional<FileConfig> Game, Image;
    void Describe(engine::JsonMembers& members);
};

struct ResourceViewResponse : ContentLocalizationViewResponse {
    std::optional<std::string> ContentConfiguratorUrl, HomeIslandStaticUrl;
    std::optional<CasualPacksConfig> Casual;
    void Describe(engine::JsonMembers& members);
};

struct ContentStaticCheckHashResponse : BaseResponse {
    bool IsValid = false;
    void Describe(engine::JsonMembers& members);
};

}
