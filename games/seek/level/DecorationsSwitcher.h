// Day or night, the decorations of one level, and the hole that the light cuts into the night.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/seek/LevelData.h"

namespace seek {

class DecorationsSwitcher : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // One seed, one look.
    void Set(DecorationsStyle style, unsigned seed);
    // In pixels of the screen; none puts it out.
    void SetLightSpot(std::optional<engine::Vector> at);

private:
    std::vector<engine::Ref<engine::Object>> day, night;
    std::vector<engine::Sprite> swapSprites;
    engine::Ref<engine::Object> swappable; // each of its children gets one of them
    engine::Ref<engine::Drawable> veil;    // of the night, over the whole screen
    float spotRadius = 0.25f;              // of the screen's height
};

}
