// The levels and the map: from the folder "Configs", or from the server that a root document names.
#pragma once
#include "engine/scene/Object.h"
#include "games/dig/Stars.h"
#include "games/shared/grid/CellGrid.h"

namespace dig {

struct LevelInfo {
    std::string ConfigUrl;
    shared::CellGrid Data;
    StarsMap StartsMap{51, 61, 71};
};

class CfgManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // An empty address changes nothing.
    void SetConfigUrl(const std::string& url);
    // Throws if anything is missing or unfit to play.
    engine::Task<> LoadRemoteConfigs();
    // After an error in the log, the first level if there is no such.
    const LevelInfo& GetLevelByIndex(int index) const;
    int MaxLevelIndex() const { return int(levels.size()); }
    const shared::CellGrid& MapInfo() const { return map; }

    bool useLocalConfigs = true;

private:
    engine::Task<std::string> Fetch(std::string name);

    std::string rootCfg, urlsConfigUrl;
    std::vector<LevelInfo> levels;
    shared::CellGrid map;
};

}
