// A string of bulbs that change their colours, each for itself or all together.
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

struct GarlandBulbInfo {
    void Settings(engine::SettingList& list);
    engine::Color MainColor, AddColor, BackColor;
};

class GarlandBulb : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Paint(const GarlandBulbInfo& info) const;

    int scheme = -1; // of its garland's, the one that it shows

private:
    engine::Ref<engine::Drawable> MainRenderer, AddRenderer, BackgroundRenderer; // each may be left out
};

NAMED_ENUM(BlinkingType, OneByOne, All);

// Its bulbs lie below it, in their order along the string.
class GarlandSystem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // No bulb keeps its colour; one by one, none takes its left neighbour's, as long as there are colours enough.
    void ChangeColors();
    // To the other kind, at once.
    void TurnBlinkingType(float delay);

private:
    int PickScheme(std::initializer_list<int> avoided) const;

    std::vector<GarlandBulbInfo> BulbInfos;
    float Delay = 1, timeLeft = 0;
    BlinkingType blinking = BlinkingType::OneByOne;
};

}
