/*
 * Looks up launch parameters in the start record, and derives the hero's name and the picture's
 * path from a zone. A record without a webgame counts as one without parameters.
 */
#include "games/shared/maps/Velmira.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace shared {

static std::optional<std::string> Param(const kit::InitializeDto& record, std::string_view key) {
    if (!record.webgame) return std::nullopt;
    // Each entry is searched in turn and the first with the key wins: [{"velmira": 1},
    // {"building": "Mill"}] gives "Mill" for "building".
    for (const Json& entry : record.webgame->gameParams["params"].Items())
        if (const Json* value = entry.FindExact(key)) return value->Plain();
    return std::nullopt;
}

bool IsVelmiraDto(const kit::InitializeDto& record) {
    return Param(record, "velmira").has_value();
}

std::optional<std::string> GetVelmiraBuilding(const kit::InitializeDto& record) {
    return Param(record, "building");
}

std::optional<std::string> GetVelmiraZone(const kit::InitializeDto& record) {
    return Param(record, "zone");
}

std::string GetVelmiraHeroName(std::string_view zone) {
    const std::string colour = ToLower(zone);
    if (colour == "purple") return "HeroTumeo";
    if (colour == "orange") return "HeroBrannu";
    return colour == "blue" ? "HeroSolva" : "HeroVelmik";
}

Sprite LoadBuildingMain(Resources& resources, const std::string& building, std::string_view zone) {
    // Only the zone is lowered: "Blue" and "Mill" give "Velmira/MapObjects/blue/Mill_main".
    return Sprite::Load(resources, "Velmira/MapObjects/" + ToLower(zone) + "/" + building + "_main");
}

}
