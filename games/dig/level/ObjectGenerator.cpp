/*
 * Turns a level's grid into the field. Build places its object, starts the sand, fits the walls
 * and pictures to the size, cuts the starting hole and then goes through the grid's objects,
 * choosing by key what to cut or add. Positions are in cells, measured from the lower left corner,
 * and Cut converts them to the world for the sand. The object therefore has to be in place, and
 * the sand started, before the first cut.
 */
#include "games/dig/level/ObjectGenerator.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/dig/level/EntitiesFactory.h"
#include "games/dig/level/Mill.h"
#include "games/shared/grid/CellGrid.h"
#include "games/shared/terrain/Terrain.h"

using namespace engine;
using namespace shared;

namespace dig {

void ObjectGenerator::Settings(SettingList& list) {
    list("sand", sand)("entitiesFactory", entitiesFactory)("finalFunnel", finalFunnel);
    list("surface", surface)("leftWall", leftWall)("rightWall", rightWall)("background", background);
    list("clipShapes", clipShapes)("mill", mill)("swing", swing)("obstacles", obstacles);
}

// A block covers two cells each way. A grid of 10 columns and 21 rows puts the object at x = -5
// and gets 5 by 10 blocks, which at 2.04 reach a height of 20.4 instead of 20.
void ObjectGenerator::Build(const CellGrid& grid) {
    constexpr float startHole = 2.5f;
    object->position.x = -float(grid.columns) / 2;
    if (grid.rows % 2) sand->blockSize.y = 2.04f; // makes up for some of the half block that is lost
    sand->Startup(grid.columns / 2, grid.rows / 2);
    FitSurroundings({float(grid.columns), float(grid.rows)});
    Cut({}, {float(grid.columns / 2), float(grid.rows)}, startHole);
    for (const CellObject& cell : grid.objects) Spawn(cell);
}

// Each of the three has a tiled picture that begins below the field, and ends at its top.
void ObjectGenerator::FitSurroundings(Vector size) {
    // A picture that begins at y = -3 under a field 20 high becomes 23 high.
    surface->position = {size.x / 2, size.y};
    rightWall->position.x = size.x;
    for (const Ref<Object>& one : {leftWall, rightWall, background})
        one->FindBelow<SpriteRenderer>()->size.y = size.y - one->position.y;
    background->Get<SpriteRenderer>().size.x = size.x;
}

// The half moves the position from the cell's corner to its middle. Clip shapes are looked up
// first, so a key listed there wins over the names below. A key that matches nothing is passed
// over.
void ObjectGenerator::Spawn(const CellObject& cell) {
    const Vector at = cell.Cell() + Vector::Both(0.5f);
    if (clipShapes.contains(cell.key)) Cut(clipShapes.at(cell.key), at, cell.Number("scale", 1));
    else if (cell.key == "mill") SpawnMill(cell, at);
    else if (cell.key == "swing") SpawnSwing(cell, at);
    else if (cell.key == "spawnPoint") entitiesFactory->SpawnEntities(cell, at);
    else if (Contains(cell.key, "obstaclesPreSet_")) SpawnObstacle(cell.key, at);
    else if (cell.key == "finalFunnel") {
        finalFunnel->position = at;
        finalFunnel->SetActive(true);
    }
}

// What the grid leaves out keeps the value of the wheel's template, unlike a swing, whose missing
// mass and damping are set to 1.
void ObjectGenerator::SpawnMill(const CellObject& cell, Vector at) {
    Object& made = object->Add(mill, at);
    made.scale = Vector::Both(cell.Number("scale", 1));
    Mill& wheel = *made.FindBelow<Mill>();
    wheel.speed = cell.Number("speed", wheel.speed);
    wheel.maxAngularVelocity = cell.Number("maxAngularVelocity", wheel.maxAngularVelocity);
}

void ObjectGenerator::SpawnSwing(const CellObject& cell, Vector at) {
    Object& made = object->Add(swing, at);
    made.scale = Vector::Both(cell.Number("scale", 1));
    Body& plank = *made.FindBelow<Body>();
    plank.mass = cell.Number("mass", 1);
    plank.angularDamping = cell.Number("angularDrag", 1);
}

void ObjectGenerator::SpawnObstacle(const std::string& key, Vector at) {
    // "obstaclesPreSet_3" gives index 3. If no number follows, -1 leads to the log entry, and the
    // rest of the level is still built.
    const int index = ParseInt(Split(key, "_").at(1)).value_or(-1);
    if (index >= 0 && index < std::ssize(obstacles)) object->Add(obstacles[index], at);
    else LogError(Format("[ObjectGenerator.SpawnObjects] incorrect obstacleIndex! obstacleIndex = {0}", index));
}

void ObjectGenerator::Cut(const ClipShape& shape, Vector at, float diameter) {
    sand->ExecuteClip(shape.At(object->ToWorld(at), diameter), ClipType::Sub);
}

}
