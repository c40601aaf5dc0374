// What stands on a page of the letter map: the letters, and at its ends a portal and a chest.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"

namespace alphabet {

class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Configure(int level);
    void OnTap();

    int levelIdx = 0;
    bool locked = false, played = false;
    engine::Vector gravikAnchor;

private:
    engine::Ref<engine::Object> face, spriteLocked, spriteUnlocked;
    engine::Ref<engine::SpriteRenderer> symbol, trophy;
    std::vector<engine::Ref<engine::Object>> stars; // each in its empty one
    engine::Tween squash;
};

enum class MapObjectType { PortalStart, PortalEnd, Chest, Hidden };

class MapObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void SetType(MapObjectType newType);
    MapObjectType Type() const { return type; }
    // A closed chest rattles.
    void OnTap();
    // The chest opens, its scroll flies to the middle and unrolls, and a portal takes its place.
    engine::Task<> TransformToEndPortalAnimated();

private:
    MapObjectType type = MapObjectType::Hidden;
    engine::Ref<engine::Figure> chest;
    engine::Ref<engine::Object> portal, scroll;
};

}
