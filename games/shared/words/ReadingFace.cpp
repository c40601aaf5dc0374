/*
 * Fills a face from a bubble's info: the glyph goes to the text, and the shape is looked up in the
 * database for its sprite and angle.
 */
#include "games/shared/words/ReadingFace.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/lessons/ShapeInfo.h"

using namespace engine;

namespace shared {

std::vector<int> ReadingFace::ShapeIds(const Owner& owner) {
    std::vector<int> ids;
    for (const ShapeInfo& shape : ShapeInfosDatabase::Of(owner).ShapeInfos) ids.push_back(shape.shapeId);
    return ids;
}

void ReadingFace::Settings(SettingList& list) {
    list("text", text)("shapeIcon", shapeIcon);
}

void ReadingFace::Show(const ReadingBubbleInfo& info) {
    // The text is set before the shape is looked up, so a glyph shows even if no shape is found
    // and the icon is left as it was.
    text->text = ToUpper(info.GlyphName);
    const ShapeInfo* shape = ShapeInfosDatabase::Of(*this).GetShapeInfoById(info.ShapeId);
    if (!shape) return;
    shapeIcon->sprite = shape->sprite;
    shapeIcon->color = info.Color;
    shapeIcon->object->rotation = shape->angle;
}

}
