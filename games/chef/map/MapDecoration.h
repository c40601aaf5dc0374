// Somebody in the kitchen who only answers taps, with a move and a sound.
#pragma once
#include "engine/figures/Figure.h"

namespace chef {

class MapDecoration : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void OnTap();

private:
    engine::Ref<engine::Figure> figure;
    std::string loop = "Loop", tap = "Tap"; // its animations
    float tapSpeed = 0.5f;
    std::vector<std::string> sounds; // in turn
    std::string eventSound;          // for the events of its animations
};

}
