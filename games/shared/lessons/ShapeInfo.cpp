/*
 * Reads the list of shapes once, at construction, and searches it from the front for an id, so the
 * first of two equal ids wins.
 */
#include "games/shared/lessons/ShapeInfo.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void ShapeInfo::Settings(SettingList& list) {
    list("id", shapeId)("sprite", sprite)("glow", spriteGlow)("angle", angle);
    list("isArrow", isArrow)("gender", gender)("voice", voice);
}

ShapeInfosDatabase::ShapeInfosDatabase(Scope& scope) : System(scope) {
    ReadResource(scope, "lessons/Shapes", [this](const Node& from) { Read(ShapeInfos, from); });
}

const ShapeInfo* ShapeInfosDatabase::GetShapeInfoById(int id) const {
    const auto found = std::ranges::find(ShapeInfos, id, &ShapeInfo::shapeId);
    // The pointer leads into ShapeInfos and is good only while that vector is not changed.
    return found == ShapeInfos.end() ? nullptr : &*found;
}

}
