// Draws the roads, and finds the way from house to house. Its object's scale is the size of a tile.
#pragma once
#include "engine/drawing/Drawable.h"
#include "games/shapes/map/Roads.h"

namespace shapes {

class RoadMap : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Draw(engine::Painter& painter) const override;

    // Between the tiles under these two points; all in the world. None if no road joins them.
    std::optional<shared::Path> Way(engine::Vector from, engine::Vector to) const;

private:
    Tile TileAt(engine::Vector point) const;

    std::vector<std::string> rows;
    Roads roads;
    std::vector<shared::Path> lanes;
};

}
