// The web games that the app offers. The list is loaded at each start, and replaced whole. For the main thread.
#pragma once
#include "app/config/StreamingAssetsGamesLatestData.h"

namespace app {

class ContentStore;

struct GameData {
    std::string Id; // also the name of its folder
    std::optional<app::Build> Build;
    std::optional<std::string> Orientation;
    std::optional<std::string> DevUrl; // opened in place of the installed copy

    void Describe(engine::JsonMembers& members);
};

struct GameConfig {
    // An entry that cannot be read, or whose id could not name a folder, is logged and left out.
    static engine::Result<GameConfig> Parse(std::string_view text);

    std::vector<GameData> Games;
};

struct WebGlGameConfigLoader {
    // Never none.
    static inline std::shared_ptr<const GameConfig> Config = std::make_shared<GameConfig>();

    // From the cache, else the package, else the network. If that gives no list, the one in use stays, or the packaged one.
    static engine::Task<> Load(ContentStore* content, std::string webGlGamesUrl);
};

}
