// Lays levels end to end, each beginning on the last tile of the one before, and clears away what the camera has passed.
#pragma once
#include "games/tractor/road/LevelConfig.h"
#include "games/tractor/road/RoadItem.h"

namespace tractor {

// A piece of road, as wide as its object's picture.
class TiledObject : public engine::Component {
public:
    float Width() const;
};

// Shows about three quarters of its object's children, so that no two tiles look alike.
class SpawnRandomizer : public engine::Component {
public:
    void Started() override;
};

class LevelGenerator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Gives the tiles that are new.
    std::vector<engine::Ref<engine::Object>> SpawnLevel(const LevelConfig& config);
    // The middles of the level's first and last tile.
    float LevelStart() const { return levelStart; }
    float LevelEnd() const { return lastTile->object->position.x; }
    // Also those of the tiles.
    const std::vector<engine::Ref<RoadItem>>& Items() const { return items; }

private:
    TiledObject& AddTile(const engine::Template<TiledObject>& tile);
    void Enlist(engine::Object& made);

    engine::Template<TiledObject> roadEndTemplate;
    std::vector<engine::Ref<engine::Object>> lanes;

    engine::Ref<TiledObject> lastTile, roadEnd;
    float levelStart = 0;
    std::vector<engine::Ref<RoadItem>> items;
};

}
