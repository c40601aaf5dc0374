/*
 * Builds the road ahead from a level's configuration and destroys what lies far enough behind the
 * camera. SpawnLevel chains tiles to the last one, closes them with a road end, and puts items on
 * the lanes. Items found below tiles and lane objects go into one list, from which Update drops
 * those that are gone.
 */
#include "games/tractor/road/LevelGenerator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace tractor {

constexpr float tileOverlap = 0.1f;
// The camera widens again after a station, and then looks further back.
constexpr float keptBehind = 16;

float TiledObject::Width() const {
    return object->Get<SpriteRenderer>().Bounds().Size().x;
}

void SpawnRandomizer::Started() {
    for (Object* child : object->Children()) child->SetActive(kit::GameUtils::Chance(0.75f));
}

void LevelGenerator::Settings(SettingList& list) {
    list("roadEnd", roadEndTemplate)("lanes", lanes);
}

std::vector<Ref<Object>> LevelGenerator::SpawnLevel(const LevelConfig& config) {
    std::vector<Ref<Object>> made;
    if (config.Tiles.empty()) return made;
    // The old end piece gives way to the new tiles; it never becomes lastTile, so they join on to
    // the real last tile.
    if (roadEnd) roadEnd->object->Destroy();
    // Read before the loop moves lastTile on, since this level's items are placed relative to it.
    // Tile 0 is skipped later because the previous level's last tile already stands there.
    levelStart = lastTile ? LevelEnd() : 0;
    for (std::size_t i = lastTile ? 1 : 0; i < config.Tiles.size(); ++i) {
        lastTile = AddTile(GetScope().LoadTemplate<TiledObject>("Tractor/Level/" + config.Tiles[i]));
        made.push_back(lastTile->object);
    }
    roadEnd = AddTile(roadEndTemplate);
    for (std::size_t lane = 0; lane < lanes.size(); ++lane)
        for (const LineItemDescription& item : config.Lines.at(lane))
            Enlist(lanes[lane]->Add(GetScope().LoadTemplate("Tractor/LevelItems/" + item.Name), Vector{levelStart + item.X, 0}));
    return made;
}

TiledObject& LevelGenerator::AddTile(const Template<TiledObject>& tile) {
    // Centres lie half of both widths apart, less the overlap: after a tile 20 wide at 40, one 10
    // wide goes to 40 + 15 - 0.1 = 54.9.
    const float x = lastTile ? LevelEnd() + (lastTile->Width() + tile.original->Width()) / 2 - tileOverlap : 0;
    TiledObject& made = object->Add(tile, Vector{x, 0});
    Enlist(*made.object);
    return made;
}

void LevelGenerator::Enlist(Object& made) {
    for (const Ref<RoadItem>& item : made.FindAllBelow<RoadItem>()) items.push_back(item);
}

void LevelGenerator::Update() {
    const float limit = Camera::Main()->WorldBounds().min.x - keptBehind;
    const auto clear = [limit](const Object& parent) {
        for (Object* child : parent.Children())
            if (child->position.x < limit) child->Destroy();
    };
    clear(*object);
    for (const Ref<Object>& lane : lanes) clear(*lane);
    // Destroyed items leave empty references here, whether the road was cleared or a pickup was
    // used up.
    std::erase_if(items, [](const Ref<RoadItem>& item) { return !item; });
}

}
