// One page of the book, and its tiles.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/Touch.h"

namespace seek {

struct MapConfig;

class TileController : public engine::Component, public engine::Touchable {
public:
    engine::Event<int> tapped;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;
    bool DragBegins(engine::Touch&) override { return true; }
    void Dragged(engine::Touch& touch) override;
    // Wherever the finger is, unless it has swiped.
    void Released(engine::Touch& touch) override;

    // Only a completed level shows its picture.
    void Setup(int level, const std::string& pictureKey, int currentLevel);
    int LevelIndex() const { return levelIndex; }

private:
    engine::Ref<engine::SpriteRenderer> picture;
    engine::Sprite questionMark, lockedMark;
    int levelIndex = 0;
    bool swiped = false;
};

class PageController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // A page that the book lacks is empty.
    void Setup(const MapConfig& config, int page, int currentLevel);
    engine::Ref<TileController> GetTile(int level) const;

private:
    engine::Ref<TileController> singleTile, firstTile, secondTile;
};

}
