// What the host tells a game at its start. It may hold the account's tokens: never log it.
#pragma once
#include "engine/storage/Json.h"
#include <map>

namespace engine {
class JsonMembers;
}

namespace kit {

// From a URL scheme to the root that it stands for.
using Protocols = std::map<std::string, std::string>;

struct InitializeDto {
    struct WebGameInfo {
        static constexpr const char* GameMapLevel = "gameMapLevel";

        // These throw if their parameter is of the wrong kind.
        int GetGameMapLevel() const; // -1 unless the game was started from the map
        bool GetGameSuccess() const;
        bool ContainsSuccessParam() const;
        void Describe(engine::JsonMembers& members);

        std::string id, version, game_content_event_name;
        engine::Json gameParams; // null if there are none
    };

    struct SoundSettings {
        std::string ToString() const;
        void Describe(engine::JsonMembers& members);

        float FXLevel = 0, VoiceLevel = 0, MusicLevel = 0, AmbientLevel = 0;
    };

    struct RemoteConfig {
        void Describe(engine::JsonMembers& members);

        Protocols protocols;
        std::map<std::string, std::string> audioUrls; // by language
    };

    void Describe(engine::JsonMembers& members);

    int parentId = 0;
    std::int64_t childId = 0; // tells the accounts of one device apart
    bool activityBlockerEnabled = false, dev = false;
    std::string authTokenChild, authTokenParent;
    std::string language, displayLanguage, os, timer, childName, childAge, configUrl, clientVersion;
    std::optional<SoundSettings> soundSettings;
    std::optional<WebGameInfo> webgame;
    std::optional<RemoteConfig> remoteConfig;
};

// The gifts of the meta-game, as the host keeps them.
struct MetaInfo {
    void Describe(engine::JsonMembers& members);

    std::optional<std::string> availableGift;
    std::optional<std::vector<std::string>> collectedGifts; // in the order taken
};

}
