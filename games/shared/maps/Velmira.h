// What the branded building map and the block game agree on: how one launches the other, and where the buildings' pictures lie.
// Both play the level list "blocks_velmira".
#pragma once
#include "engine/drawing/Sprite.h"
#include "kit/InitializeDto.h"

namespace shared {

// Among the launch's "params" is an object with the key "velmira", whatever its value.
bool IsVelmiraDto(const kit::InitializeDto& record);
std::optional<std::string> GetVelmiraBuilding(const kit::InitializeDto& record);
std::optional<std::string> GetVelmiraZone(const kit::InitializeDto& record);

// In any letter case; an unknown zone has the green one's. The hero's parts are drawn in "figures/<name>.svg".
std::string GetVelmiraHeroName(std::string_view zone);
// None if there is no such picture.
engine::Sprite LoadBuildingMain(engine::Resources& resources, const std::string& building, std::string_view zone);

}
