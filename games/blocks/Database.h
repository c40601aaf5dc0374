// What levels are made of: the resources "Database" and, for the branded game, "DatabaseVelmira".
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Settings.h"

namespace blocks {

struct ItemParams {
    void Settings(engine::SettingList& list) { list("ItemId", ItemId)("Sprite", Sprite); }

    std::string ItemId;
    engine::Sprite Sprite;
};

// Behind the field, and behind the map.
struct Scenery {
    void Settings(engine::SettingList& list) { list("Level", Level)("Map", Map); }

    engine::Template<> Level, Map;
};

struct Database {
    void Settings(engine::SettingList& list) {
        list("UsualScenery", UsualScenery)("Sceneries", Sceneries);
        list("ObstacleTiles", ObstacleTiles)("Turf", Turf)("Blocks", Blocks)("Items", Items);
        list("RegularSlotIds", RegularSlotIds)("FieldSizeX", FieldSizeX)("FieldSizeY", FieldSizeY);
    }

    const Scenery& SceneryOf(const std::string& difficulty) const {
        const auto own = Sceneries.find(difficulty);
        return own == Sceneries.end() ? UsualScenery : own->second;
    }

    Scenery UsualScenery;
    std::map<std::string, Scenery> Sceneries; // by difficulty
    std::vector<engine::Sprite> ObstacleTiles;
    engine::Sprite Turf; // on obstacles that lie open to the sky
    std::string Blocks;  // the folder of the blocks' templates, which are named by their ids
    std::vector<ItemParams> Items;
    std::vector<std::string> RegularSlotIds;
    int FieldSizeX = 8, FieldSizeY = 5;
};

}
