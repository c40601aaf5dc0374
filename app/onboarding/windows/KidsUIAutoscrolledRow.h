// A row of pictures that scrolls without end: after one spacing it jumps back, and each picture takes its neighbour's sprite.
#pragma once
#include "engine/canvas/Image.h"

namespace app {

class KidsUIAutoscrolledRow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;

private:
    void InvalidateItems();

    float _scrollSpeedPixelsPerSecond = 0, _spacingThresholdPixels = 100;
    std::vector<engine::Ref<engine::Image>> _items;
    std::vector<engine::Sprite> _images;
    float restingX = 0;
    int rotationOffset = 0;
};

}
