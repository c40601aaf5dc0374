/*
 * Turns rows of road signs into a drawing and into ways between points of the world. Created needs
 * the rows from Settings; it keeps the grid for Way and the lanes for Draw.
 */
#include "games/shapes/map/RoadMap.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

using namespace engine;
using shared::Path;

namespace shapes {

void RoadMap::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("rows", rows);
}

void RoadMap::Created() {
    roads = Roads(rows);
    lanes = roads.Lanes();
}

void RoadMap::Draw(Painter& painter) const {
    // The wide dark stroke goes under all lanes before the narrow light one, or edges would cut
    // across the middles at junctions.
    for (const auto& [width, sand] : {std::pair{0.56f, Color::Hex(0xE6C48C)}, {0.45f, Color::Hex(0xFBE9BC)}})
        for (const Path& lane : lanes)
            Stroke{.width = width, .startColor = sand, .endColor = sand}.Paint(painter, lane.Points(), painter.Placed());
}

Tile RoadMap::TileAt(Vector point) const {
    const Vector at = object->ToLocal(point);
    // Rows count downwards while y points up, hence the minus: local 2.3,-0.8 is column 2, row 1.
    return {int(std::lround(at.x)), int(std::lround(-at.y))};
}

std::optional<Path> RoadMap::Way(Vector from, Vector to) const {
    const std::vector<Tile> path = roads.FindPath(TileAt(from), TileAt(to));
    if (path.empty()) return std::nullopt;
    std::vector<Vector> points = roads.WayAlong(path).Points();
    for (Vector& point : points) point = object->ToWorld(point);
    return Path(points);
}

}
