// The web games that are packaged with the app.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/flow/Task.h"
#include "engine/storage/JsonRecord.h"

namespace app {

// One build of a web game.
struct Build {
    std::optional<std::string> GameId, Version, ProtocolUrl;
    engine::DateTime BuildDate;
    int ZipSize = 0;

    void Describe(engine::JsonMembers& members) {
        members("gameId", GameId);
        members("version", Version);
        members("protocol-url", ProtocolUrl);
        members("buildDate", BuildDate);
        members("zipSize", ZipSize);
    }
};

struct StreamingAssetsGamesConfig {
    std::string ToString() const { return engine::ToJsonText(*this); }

    std::optional<std::string> ClientVersion;
    std::vector<Build> GamesData;

    void Describe(engine::JsonMembers& members) {
        members("v", ClientVersion);
        members("games", GamesData);
    }
};

struct StreamingAssetsGamesLatestData {
    // None before the first Load, and after one that found no readable list. For the main thread.
    inline static std::shared_ptr<const StreamingAssetsGamesConfig> Config;

    static std::string UrlToConfig();
    // The package carries the list at that address's cache path.
    static engine::Task<> Load();
};

}
