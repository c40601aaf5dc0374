// Builds a level's field from its grid: the sand, its caves, and all that stands in it. Its object is the lower left corner.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/terrain/ClipShapes.h"
#include <map>

namespace shared {
struct CellGrid;
struct CellObject;
class Terrain;
}

namespace dig {

class EntitiesFactory;

class ObjectGenerator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // With its middle on the world's x = 0 and its bottom on y = 0.
    void Build(const shared::CellGrid& grid);

private:
    void FitSurroundings(engine::Vector size);
    void Spawn(const shared::CellObject& cell);
    void SpawnMill(const shared::CellObject& cell, engine::Vector at);
    void SpawnSwing(const shared::CellObject& cell, engine::Vector at);
    void SpawnObstacle(const std::string& key, engine::Vector at);
    void Cut(const shared::ClipShape& shape, engine::Vector at, float diameter);

    engine::Ref<shared::Terrain> sand;
    engine::Ref<EntitiesFactory> entitiesFactory;
    engine::Ref<engine::Object> surface, leftWall, rightWall, background, finalFunnel;
    std::map<std::string, shared::ClipShape> clipShapes; // by their keys in a grid
    engine::Template<> mill, swing;
    std::vector<engine::Template<>> obstacles;
};

}
