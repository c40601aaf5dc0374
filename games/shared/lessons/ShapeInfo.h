// The shapes that in-app games draw on bubbles and signs, from the resource "lessons/Shapes".
// Pictures are two units across, white with an ink outline: give the renderer a colour.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"

namespace shared {

// Of its Russian name.
NAMED_ENUM(ShapeGender, Masculine, Feminine);

struct ShapeInfo {
    void Settings(engine::SettingList& list);

    int shapeId = 0;
    engine::Sprite sprite, spriteGlow; // the glow lies behind it, at the same scale
    float angle = 0;                   // for both
    bool isArrow = false;
    ShapeGender gender = ShapeGender::Masculine;
    std::string voice; // its name, for Voice::Say
};

class ShapeInfosDatabase : public engine::System {
public:
    explicit ShapeInfosDatabase(engine::Scope& scope);
    static const ShapeInfosDatabase& Of(const engine::Owner& owner) { return owner.GetScope().Get<ShapeInfosDatabase>(); }

    // None if there is no such shape.
    const ShapeInfo* GetShapeInfoById(int id) const;

    std::vector<ShapeInfo> ShapeInfos;
};

}
