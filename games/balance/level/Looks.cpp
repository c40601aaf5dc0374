/*
 * Looks up an object's shape by its id and shows or names it. Without a shape the renderer is
 * hidden, which Bubble relies on to decide whether to show its face.
 */
#include "games/balance/level/Looks.h"
#include "games/shared/lessons/Phrase.h"
#include "games/shared/lessons/ShapeInfo.h"

using namespace engine;
using namespace shared;

namespace balance {

namespace {

constexpr std::array shapeScales{0.28f, 0.39f, 0.52f}; // by size; the largest just fits a pinned bubble

const ShapeInfo* ShapeOf(const Owner& owner, const ObjectInfo& object) {
    return ShapeInfosDatabase::Of(owner).GetShapeInfoById(object.ShapeId);
}

void Show(SpriteRenderer& renderer, const ObjectInfo& object, Sprite ShapeInfo::* picture) {
    const ShapeInfo* shape = ShapeOf(renderer, object);
    renderer.shown = shape;
    if (!shape) return;
    renderer.sprite = shape->*picture;
    renderer.object->rotation = shape->angle;
    // Sizes outside 1 to 3 take the nearest scale: 0 gives 0.28 and 5 gives 0.52.
    renderer.object->scale = Vector::Both(shapeScales[std::clamp(object.Size, 1, int(shapeScales.size())) - 1]);
}

}

void ShowShape(SpriteRenderer& renderer, const ObjectInfo& object) {
    Show(renderer, object, &ShapeInfo::sprite);
    renderer.color = object.Color;
}

void ShowGlow(SpriteRenderer& renderer, const ObjectInfo& object) {
    Show(renderer, object, &ShapeInfo::spriteGlow);
}

void SayName(const Owner& owner, const ObjectInfo& object) {
    const ShapeInfo* shape = ShapeOf(owner, object);
    // A shape's voice goes before the number; with neither, nothing is said.
    const std::string phrase = shape ? shape->voice : object.Value ? NumberPhrase(*object.Value) : "";
    if (!phrase.empty()) Voice::Of(owner).Say(phrase, Busy::Skip);
}

}
