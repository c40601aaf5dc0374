// Where islands and gift lie, and how the ship gets from one to the next. All layouts stand in GameMap/Layouts.json.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/motion/Path.h"

namespace gamemap {

// A stretch of the route. It begins where the one before it ends.
struct Leg {
    void Settings(engine::SettingList& list);

    engine::Vector via, to; // it bends towards `via`
};

struct MapLayoutItemAttributes {
    void Settings(engine::SettingList& list);

    std::string view; // an island's skin; the last item is the gift, and has none
    engine::Vector at;
    Leg pathTo;
};

struct MapLayout {
    void Settings(engine::SettingList& list);
    int SupportedCount() const { return int(items.size()) - 1; }
    // One past the gift is the way off the screen.
    shared::Path PathTo(int item) const;

    std::string id;
    float scale = 1;
    engine::Vector start;
    std::vector<MapLayoutItemAttributes> items;
    Leg offScreen;
};

// The saved one if it fits; else any that fits, the excluded one last. None if there is none for so many games.
const MapLayout* GetLayout(const std::vector<MapLayout>& layouts, int count, const std::optional<std::string>& id,
                           const std::optional<std::string>& excludedId);

}
