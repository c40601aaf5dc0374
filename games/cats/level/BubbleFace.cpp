/*
 * Fills in the back, the text and the picture from a bubble's type and id. What the type does not
 * use is cleared, so the same face can show one content after another.
 */
#include "games/cats/level/BubbleFace.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/cats/LevelGenerator.h"

using namespace engine;

namespace cats {

void BubbleFace::CatsShapeInfo::Settings(SettingList& list) {
    list("id", ShapeId)("sprite", sprite)("angle", angle);
}

void BubbleFace::Settings(SettingList& list) {
    list("back", back)("picture", picture)("text", text)("shapes", shapes)("points", points);
    list("showsAnyColor", showsAnyColor)("plain", plain);
}

void BubbleFace::Show(const CatsBubbleInfo& info) {
    back->color = showsAnyColor || info.Type == BubbleType::Color ? info.Color : plain;
    back->object->rotation = Random(0, 360);
    back->flipX = RandomInteger(0, 2);
    text->text = info.Type == BubbleType::Number ? ToText(info.Id) : ToUpper(info.Glyph);

    picture->sprite = {};
    picture->object->rotation = 0;
    // Points count from 1, so 3 takes points[2]. A number beyond the list leaves the picture
    // empty.
    if (info.Type == BubbleType::Points && info.Id >= 1 && info.Id <= std::ssize(points)) picture->sprite = points[info.Id - 1];
    const auto shape = std::ranges::find(shapes, info.Id, &CatsShapeInfo::ShapeId);
    if (info.Type != BubbleType::Shape || shape == shapes.end()) return;
    picture->sprite = shape->sprite;
    // The angle is given clockwise and rotation runs the other way, so 90 becomes -90.
    picture->object->rotation = -shape->angle;
}

}
