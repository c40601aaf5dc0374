// How far the tractor has come in this level. It slides out of sight at stations.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Rect;
}

namespace tractor {

class ProgressBar : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    void Initialize(float from, float to);
    void Show() { SlideTo(shownY); }
    void Hide() { SlideTo(-shownY); }

private:
    void SlideTo(float y);

    engine::Ref<engine::Object> target;
    engine::Ref<engine::Rect> fill;
    float shownY = -56, startX = 0, endX = 0;
};

}
