// What stands on a page of the letter map: the letters, and at its ends a portal and a chest.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/alphabet/content/Glyph.h"

namespace alphabet {

// A letter in its blossom; a bud while it is locked.
class Flower : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Show(const Glyph& glyph, engine::Color color, bool open);

private:
    engine::Ref<engine::SpriteRenderer> rim, petals, core, symbol;
    engine::Sprite openCore, budCore;
};

class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Configure(int level);
    void OnTap();
    // It was a bud until now.
    engine::Task<> Bloom();
    bool TapsSmallLetter(engine::Vector at) const;

    int levelIdx = 0;
    bool locked = false, played = false;
    // Grows beside a played letter, hops until it was written too, and then has a star.
    engine::Ref<Flower> smallLetter;
    engine::Vector gravikAnchor;

private:
    engine::Ref<Flower> face;
    engine::Ref<engine::Object> smallStar;
    engine::Ref<engine::SpriteRenderer> trophy;
    std::vector<engine::Ref<engine::Object>> stars; // each in its empty one
    engine::Tween squash;
};

// A treasure is the last page's chest, once all letters are known.
enum class MapObjectType { PortalStart, PortalEnd, Chest, Treasure, Hidden };

class MapObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void SetType(MapObjectType newType);
    MapObjectType Type() const { return type; }
    // A closed chest rattles.
    void OnTap();
    // The chest opens, its scroll flies to the middle and unrolls, and a portal takes its place.
    engine::Task<> TransformToEndPortalAnimated();

    engine::Ref<engine::Object> scroll;

private:
    MapObjectType type = MapObjectType::Hidden;
    engine::Ref<engine::Figure> chest;
    engine::Ref<engine::Object> portal, glitter;
};

}
